import { NgModule } from '@angular/core';

import { ComponentModule } from '../component.module';
import { FormModule } from '../form.module';
import { ChatComponent } from './chat.component';

@NgModule({ declarations: [ChatComponent], imports: [ComponentModule, FormModule], exports: [ComponentModule, FormModule, ChatComponent] })
export class ChatModule {}

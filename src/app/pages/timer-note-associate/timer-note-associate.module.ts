import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { ComponentModule } from '../../components/component.module';
import { TimerNoteAssociatePage } from './timer-note-associate.page';

@NgModule({ declarations: [TimerNoteAssociatePage], imports: [ComponentModule, FormsModule] })
export class TimerNoteAssociatePageModule {}

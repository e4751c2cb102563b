import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { SoundSelectorPage } from './sound-selector.page';

@NgModule({ declarations: [SoundSelectorPage], imports: [StaffModule] })
export class SoundSelectorPageModule {}

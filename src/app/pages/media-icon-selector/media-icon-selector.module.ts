import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { MediaIconSelectorPage } from './media-icon-selector.page';

@NgModule({ declarations: [MediaIconSelectorPage], imports: [StaffModule] })
export class MediaIconSelectorPageModule {}

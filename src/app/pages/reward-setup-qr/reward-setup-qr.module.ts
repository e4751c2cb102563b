import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { RewardSetupQrPage } from './reward-setup-qr.page';

@NgModule({ declarations: [RewardSetupQrPage], imports: [StaffModule] })
export class RewardSetupQrPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { RewardScanQrPage } from './reward-scan-qr.page';

@NgModule({
  declarations: [RewardScanQrPage],
  imports: [ComponentModule, FormModule, RouterModule.forChild([{ path: '', component: RewardScanQrPage }])],
})
export class RewardScanQrPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { AppLinkStepComponent } from './steps/app-link-step.component';
import { BuildStepComponent, NotificationsStepComponent, PasswordStepComponent } from './steps/account-steps.component';
import { FinishStepComponent, WelcomeStepComponent } from './steps/frame-steps.component';
import { HoursStepComponent, LocationStepComponent } from './steps/place-steps.component';
import { LogoStepComponent } from './steps/logo-step.component';
import { PackageStepComponent } from './steps/package-step.component';
import { PaymentStepComponent } from './steps/payment-step.component';
import { PhonePreviewComponent } from './steps/phone-preview.component';
import { ThemeStepComponent } from './steps/theme-step.component';
import { WizardStepComponent } from './steps/wizard-step.component';
import { WizardPage } from './wizard.page';

@NgModule({
  declarations: [
    WizardPage,
    WizardStepComponent,
    WelcomeStepComponent,
    PhonePreviewComponent,
    ThemeStepComponent,
    LogoStepComponent,
    LocationStepComponent,
    HoursStepComponent,
    PaymentStepComponent,
    PackageStepComponent,
    NotificationsStepComponent,
    PasswordStepComponent,
    AppLinkStepComponent,
    BuildStepComponent,
    FinishStepComponent,
  ],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: WizardPage }])],
})
export class WizardPageModule {}

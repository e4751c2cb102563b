import { Component, inject } from '@angular/core';

import { staffNotices } from '../../../../records/notification-program';
import { AuthService } from '../../../services/auth/auth.service';
import { Device } from '../../../services/device/device.service';
import { FcmService } from '../../../services/fcm/fcm.service';
import { SignInService } from '../../../services/firebase/sign-in.service';
import { GroupsService } from '../../../services/groups/groups.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { ZuvoService } from '../../../services/zuvo/zuvo.service';
import { WizardService } from '../wizard.service';

@Component({
  selector: 'app-notifications-step',
  standalone: false,
  template: `
    <app-wizard-step title="Staff Notifications" flag="wizardEnableNotifications">
      <ion-item lines="none"
        ><ion-label>
          Your app can notify you of important events such as; purchases & new user signups. Press "enable" to begin recieving
          notifications.
        </ion-label></ion-item
      >
      <ion-button button fill="clear" (click)="wizard.complete('wizardEnableNotifications')"
        >Skip<ion-icon slot="end" name="arrow-forward"
      /></ion-button>
      <ion-button button (click)="enableStaffNotifications()"
        ><ion-icon slot="start" name="notifications" />Enable Notifications</ion-button
      >
    </app-wizard-step>
  `,
})
export class NotificationsStepComponent {
  private readonly auth = inject(AuthService);
  private readonly device = inject(Device);
  private readonly fcm = inject(FcmService);
  private readonly groups = inject(GroupsService);
  private readonly ui = inject(UiFeedbackService);
  readonly wizard = inject(WizardService);

  async enableStaffNotifications(): Promise<void> {
    // Phones have asked at the sign-in; browsers ask only after a press.
    if (!this.device.isPhone && 'Notification' in window && Notification.permission !== 'granted') {
      console.log('notficiation in window but permission not granted. attempt fcm.getToken()');
      void this.fcm.getToken();
    } else console.log('notifications already enabled');
    const { uid } = this.auth;
    const { locationId } = this.wizard;
    if (uid && locationId && !(await this.ui.report(this.ui.busyIfSlow(this.groups.addMember(uid, staffNotices(locationId)))))) return;
    this.wizard.complete('wizardEnableNotifications');
  }
}

@Component({
  selector: 'app-password-step',
  standalone: false,
  template: `
    @let email = auth.userObject?.email;
    <app-wizard-step title="Reset Password" flag="wizardPasswordReset">
      <ion-item lines="none"
        ><ion-label>
          We have created a staff account for you using the email;
          @if (email) {
            <a [href]="'mailto:' + email">{{ email }}</a>.
          }
          Secure your account by resetting the password.
        </ion-label></ion-item
      >
      <ion-button button fill="clear" (click)="wizard.complete('wizardPasswordReset')"
        >Skip<ion-icon slot="end" name="arrow-forward"
      /></ion-button>
      <ion-button button [disabled]="!email" (click)="resetAccountPassword()"
        ><ion-icon slot="start" name="mail" />Send Reset Email</ion-button
      >
    </app-wizard-step>
  `,
})
export class PasswordStepComponent {
  readonly auth = inject(AuthService);
  private readonly signIn = inject(SignInService);
  private readonly ui = inject(UiFeedbackService);
  readonly wizard = inject(WizardService);

  async resetAccountPassword(): Promise<void> {
    const email = this.auth.userObject?.email ?? '';
    if (await this.ui.report(this.ui.busyIfSlow(this.signIn.sendPasswordReset(email)))) this.wizard.complete('wizardPasswordReset');
  }
}

@Component({
  selector: 'app-build-step',
  standalone: false,
  template: `
    <app-wizard-step title="Build Android & iOS" flag="wizardSubmitBuild">
      <ion-item lines="none"
        ><ion-label>
          Once your app is ready for the public & the appstores you can press "Build Now". Or to continue setting up before releasing to the
          public, press "Build Later".
        </ion-label></ion-item
      >
      <ion-button button fill="clear" (click)="wizard.complete('wizardSubmitBuild')"
        >Build Later<ion-icon slot="end" name="arrow-forward"
      /></ion-button>
      <ion-button button (click)="submitForBuild()"><ion-icon slot="start" name="build" />Build Now</ion-button>
    </app-wizard-step>
  `,
})
export class BuildStepComponent {
  private readonly ui = inject(UiFeedbackService);
  private readonly zuvo = inject(ZuvoService);
  readonly wizard = inject(WizardService);

  async submitForBuild(): Promise<void> {
    if (await this.ui.busyIfSlow(this.zuvo.submitApp())) return this.wizard.complete('wizardSubmitBuild');
    if (!this.zuvo.appIndexObject)
      await this.ui.presentAlert('Error', null, 'Your app could not be found on the platform. Please try again.');
  }
}

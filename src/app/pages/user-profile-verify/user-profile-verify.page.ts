import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';

import { AuthService } from '../../services/auth/auth.service';
import { type Account, SignInService } from '../../services/firebase/sign-in.service';
import { logged } from '../../services/logged';
import { TimerService } from '../../services/timer/timer.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

@Component({ standalone: false, templateUrl: './user-profile-verify.page.html' })
export class UserProfileVerifyPage {
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  private readonly signIn = inject(SignInService);
  private readonly timer = inject(TimerService);
  private readonly ui = inject(UiFeedbackService);
  user: Account | null = null;
  verified = false;
  sent = false;

  constructor() {
    this.signIn.account.pipe(takeUntilDestroyed()).subscribe((account) => {
      this.user = account;
      if (account) void logged(this.noteVerified());
    });
  }

  async verify(): Promise<void> {
    this.sent = await this.ui.report(this.ui.busy(this.signIn.sendVerification()), [
      'Sent',
      `A verification email has been sent to your email address: ${this.user?.email} . Press the link in the email to begin recieving important email reminders. Be sure to check your spam folder if you cannot find the email. Once you have pressed the email link press done.`,
    ]);
  }

  async done(): Promise<void> {
    const noted = this.noteVerified();
    if ((await this.ui.report(noted)) && !(await noted))
      await this.ui.presentToast('Your email address has not been verified yet. Press the link in the email first.', 3000);
  }

  private async noteVerified(): Promise<boolean> {
    if (!(await this.auth.noteVerifiedEmail())) return false;
    this.verified = true;
    await this.ui.presentToast('Your email address has been verified', 3000);
    if (!this.timer.subjectTimer) await this.nav.navigateBack('/profile'); // a running timer keeps its way back
    return true;
  }
}

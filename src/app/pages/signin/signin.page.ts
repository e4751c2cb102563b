import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { debounce, firstValueFrom, pairwise, Subject, timer } from 'rxjs';

import { environment } from '../../../environments/environment';
import { isEmail } from '../../../rules/email';
import { absolute } from '../../../rules/home-route';
import { storedName } from '../../../rules/person';
import { whileShown } from '../../components/while-shown';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { addressOf } from '../../services/auth/home.service';
import { NewAccountService } from '../../services/auth/new-account.service';
import { type Account, SignInService } from '../../services/firebase/sign-in.service';
import { logged } from '../../services/logged';
import { PaymentService } from '../../services/payment/payment.service';
import { ThemeService } from '../../services/theme/theme.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The checks of the sign-up form with their messages. */
const CHECKS = {
  email: 'Email address needs to be added or is incorrectly formatted.',
  firstName: 'Please add a first name.',
  surname: 'Please add a surname.',
  password: 'Password must be at least 6 charaters.',
  passwordConfirm: 'Passwords dont match.',
} as const;
type Check = keyof typeof CHECKS;
const ORDER = Object.keys(CHECKS) as Check[];

/** A remembered page may ask for rights that arrive a moment after the sign-in. */
const SETTLING = 2_000;

/** Sign in, sign up, or ask for a new password. */
@Component({ standalone: false, templateUrl: './signin.page.html', styleUrl: './signin.page.scss' })
export class SigninPage {
  readonly theme = inject(ThemeService);
  readonly menus = inject(MenuController);
  private readonly auth = inject(AuthService);
  private readonly signIn = inject(SignInService);
  private readonly accounts = inject(NewAccountService);
  private readonly payment = inject(PaymentService);
  private readonly analytics = inject(AnalyticsService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  readonly website = environment.website;
  mode: 'login' | 'signup' = this.router.url === '/signup' ? 'signup' : 'login';
  email = '';
  password = '';
  confirmPassword = '';
  firstName = '';
  lastName = '';
  /** The fields that were left: only those are judged. */
  private readonly left = new Set<Check>();
  /** The address belongs to an account that was set up for its owner; one mail is enough. */
  unsetPasswordEmailSent = false;
  readonly emailTyped = new Subject<void>();
  /** An attempt of this window's own is on its way. */
  private trying = false;

  constructor() {
    this.emailTyped
      .pipe(
        debounce(() => timer(this.mode === 'signup' ? 500 : 1000)),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.checkEmailErrorAndUnkownPassword());
    // Whoever signs in in another window is signed in here too.
    whileShown(() =>
      this.signIn.account.pipe(pairwise()).subscribe(([before, now]) => {
        if (!before && now && !this.trying) void this.land(now.uid);
      }),
    );
  }

  get looksAround(): boolean {
    return this.theme.splitDisabled || innerWidth < 991;
  }

  get errors(): string {
    return this.failing
      .filter((check) => this.left.has(check))
      .map((check) => CHECKS[check])
      .join('\n');
  }

  private get failing(): Check[] {
    const fails: Record<Check, boolean> = {
      email: !isEmail(this.email),
      firstName: !this.firstName.trim(),
      surname: !this.lastName.trim(),
      password: this.password.length < 6,
      passwordConfirm: this.password.length >= 6 && this.password !== this.confirmPassword,
    };
    return ORDER.filter((check) => fails[check]);
  }

  judge(...checks: Check[]): void {
    for (const check of checks) this.left.add(check);
  }

  disableSignup(): boolean {
    return this.failing.length > 0;
  }

  disableLogin(): boolean {
    return this.email.length <= 5 || this.password.length <= 5;
  }

  async checkEmailErrorAndUnkownPassword(): Promise<void> {
    if (!isEmail(this.email) || this.unsetPasswordEmailSent) return;
    try {
      const unknown = await this.payment.checkUserPasswordUnset(this.email);
      if (unknown && !this.unsetPasswordEmailSent) await this.handleEmailUnset();
    } catch (error) {
      console.error(error);
    }
  }

  private async handleEmailUnset(): Promise<void> {
    this.unsetPasswordEmailSent = true;
    this.mode = 'login';
    void logged(this.signIn.sendPasswordReset(this.email));
    const message =
      'We knew you were coming, so we already have an account setup for you.<br><br>Check your email to setup your password. Then return here to login.';
    await this.ui.ask('Account Detected', null, ['Ok'], message);
  }

  async toConfirmPasswordPage(): Promise<void> {
    const field = { name: 'email', label: 'Email', type: 'email', value: this.email, placeholder: 'name@example.com' } as const;
    const message = 'Enter your email below and press reset to receive a password reset email.';
    const answer = await this.ui.prompt('Reset Password?', [field], 'Reset', message);
    if (!answer) return;
    try {
      await this.signIn.sendPasswordReset(answer['email']);
      const sent = 'A password reset email has been sent. Follow the link to change your password. Then login here.';
      await this.ui.ask('Password Reset Sent', null, ['Ok'], sent);
    } catch (error) {
      await this.ui.ask('Password Reset Error', null, ['Ok'], reasonOf(error));
    }
  }

  /** What was said of the last attempt ends with the next one. */
  private async attempt<T>(work: () => Promise<T>): Promise<T> {
    void this.ui.closeToast();
    this.trying = true;
    try {
      return await this.ui.busy(work());
    } finally {
      this.trying = false;
    }
  }

  async emailSignin(): Promise<void> {
    const refusal = await this.attempt(() =>
      this.signIn.signIn(this.email, this.password).then(
        ({ uid }) => this.welcome(uid),
        (error: unknown) => error,
      ),
    );
    if (!refusal) return;
    this.password = '';
    await this.ui.ask('Login Error', reasonOf(refusal), ['Ok']);
  }

  private async welcome(uid: string): Promise<void> {
    this.analytics.sendEvent('sign_in', 'email', null, null, { method: 'email' });
    if (this.unsetPasswordEmailSent) void logged(this.accounts.notePassword(uid));
    await this.land(uid);
  }

  /** To the page that asked for the sign-in, or home. Whoever has gone on meanwhile stays where he is. */
  private async land(uid: string): Promise<void> {
    const asked = this.auth.signupRoute;
    if (asked) await firstValueFrom(timer(SETTLING));
    const { route } = await this.auth.returnHomeRoute(uid);
    if (/^\/(signin|signup)?(\?|$)/.test(addressOf(this.router))) await this.auth.makeHome(asked ?? route);
    else this.theme.homeRoute = absolute(route);
  }

  async signup(): Promise<void> {
    this.judge(...ORDER);
    if (this.disableSignup()) return;
    this.firstName = storedName(this.firstName);
    this.lastName = storedName(this.lastName);
    const { email, password, firstName, lastName } = this;
    const landed = await this.attempt(() =>
      this.accounts.signUp(email, password, { firstName, lastName }).then(
        (account) => this.receive(account),
        (error: unknown) => this.refuse(error),
      ),
    );
    if (landed) await this.accounts.tellLocation();
  }

  private async refuse(error: unknown): Promise<false> {
    console.error(error);
    await this.ui.presentToastWithOptions(reasonOf(error), true, 'Ok');
    this.password = this.confirmPassword = '';
    this.left.clear();
    return false;
  }

  private async receive(account: Account): Promise<boolean> {
    this.analytics.sendEvent('sign_up', 'email', null, null, { method: 'email' });
    const { firstName, lastName } = this;
    try {
      await this.accounts.setUp(account, { firstName, lastName });
    } catch (error) {
      console.error(error);
      const message = 'Your name & location failed to save. Please setup your profile to ensure active store location & names are correct.';
      await this.ui.presentToastWithOptions(message, true, 'Ok');
      await this.auth.makeHome('/profile');
      return false;
    }
    const rule = this.auth.returnSignupRoute();
    if (rule) await this.nav.navigateRoot(absolute(rule.route ?? ''));
    else await this.land(account.uid);
    return true;
  }
}

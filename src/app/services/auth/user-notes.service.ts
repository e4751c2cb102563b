import { inject, Injectable } from '@angular/core';

import { environment } from '../../../environments/environment';
import { badgesPath, userPath, type UserRecord } from '../../../records/user';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { logged } from '../logged';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

const WELCOME =
  'When you signed up we sent an email verification. It can take a few minutes to arrive. Once you have clicked the link in the email you will automatically be able to access all features in the app.';

/** What the app itself notes in a user's record: the version he uses, his last purchase, and that his address is verified. */
@Injectable({ providedIn: 'root' })
export class UserNotesService {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private readonly ui = inject(UiFeedbackService);

  async noteVersion({ uid, version }: UserRecord): Promise<void> {
    if (version === environment.version) return;
    await this.database.update(userPath(uid), { version: environment.version });
    await this.database.merge(badgesPath(uid), { newVersion: true });
  }

  async notePurchase(uid: string): Promise<void> {
    await this.database.merge(userPath(uid), { lastPurchase: new Date() });
  }

  /** False until the sign-in service knows the address as verified. */
  async noteVerifiedEmail(user: UserRecord | null): Promise<boolean> {
    if (!(await this.signIn.emailVerified())) return false;
    if (user && !user.validatedEmail) await this.database.update(userPath(user.uid), { validatedEmail: true });
    return true;
  }

  async askToVerify(done: () => Promise<unknown>): Promise<void> {
    const answers = ['Verify Another Time', 'Resend Email', 'Done'] as const;
    const answer = await this.ui.ask('Welcome to our App!', 'Please verify your email.', answers, WELCOME);
    if (answer === 'Resend Email') await logged(this.signIn.sendVerification());
    if (answer === 'Done') await logged(done());
  }
}

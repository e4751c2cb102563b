import { inject, Injectable, NgZone } from '@angular/core';
import {
  createUserWithEmailAndPassword, onAuthStateChanged, sendEmailVerification, sendPasswordResetEmail, signInWithEmailAndPassword, signOut,
} from 'firebase/auth'; // prettier-ignore
import { ReplaySubject } from 'rxjs';

import { HOUR } from '../../../rules/duration';
import { ownProject } from './connection';

/** Somebody the sign-in service knows. Their record may not exist yet. */
export interface Account {
  uid: string;
  email: string;
}

/** The sign-in service, and nothing of the user's record. Its refusals carry texts that people can read. */
@Injectable({ providedIn: 'root' })
export class SignInService {
  private readonly auth = ownProject().auth;
  /** Who is signed in, from the restored sign-in on. */
  readonly account = new ReplaySubject<Account | null>(1);

  constructor() {
    const zone = inject(NgZone);
    zone.runOutsideAngular(() =>
      onAuthStateChanged(this.auth, (user) => zone.run(() => this.account.next(user && { uid: user.uid, email: user.email ?? '' }))),
    );
  }

  async signIn(email: string, password: string): Promise<Account> {
    const { user } = await signInWithEmailAndPassword(this.auth, email, password);
    return { uid: user.uid, email: user.email ?? email };
  }

  /** Creates the account and signs it in. */
  async signUp(email: string, password: string): Promise<Account> {
    const { user } = await createUserWithEmailAndPassword(this.auth, email, password);
    return { uid: user.uid, email: user.email ?? email };
  }

  signOut(): Promise<void> {
    return signOut(this.auth);
  }

  /**
   * The new password ends the sign-in of whoever asks for it while he is signed in, as the wizard lets him. He learns that as he comes back
   * from the mail, not when he saves what he has typed since.
   */
  async sendPasswordReset(email: string): Promise<void> {
    await sendPasswordResetEmail(this.auth, email);
    const end = Date.now() + HOUR; // as long as the link works
    const look = async () => {
      const isOver = !this.auth.currentUser || Date.now() > end;
      if (isOver || (document.visibilityState === 'visible' && (await this.accountGone())))
        document.removeEventListener('visibilitychange', look);
    };
    if (this.auth.currentUser) document.addEventListener('visibilitychange', look);
  }

  async sendVerification(): Promise<void> {
    if (this.auth.currentUser) await sendEmailVerification(this.auth.currentUser);
  }

  /** Asks the service anew: the link in the mail may have been followed elsewhere. */
  async emailVerified(): Promise<boolean> {
    await this.auth.currentUser?.reload();
    return this.auth.currentUser?.emailVerified ?? false;
  }

  /** Whether the account of whoever is signed in has been deleted. Then asking signs him out. */
  async accountGone(): Promise<boolean> {
    const user = this.auth.currentUser;
    await user?.reload().catch(() => {});
    return user !== this.auth.currentUser;
  }

  async idToken(): Promise<string> {
    if (!this.auth.currentUser) throw new Error('Nobody is signed in.');
    return this.auth.currentUser.getIdToken();
  }
}

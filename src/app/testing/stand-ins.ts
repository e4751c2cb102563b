import { HttpBackend, HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import type { Type } from '@angular/core';
import { defer, from, Observable, ReplaySubject } from 'rxjs';

import { environment } from '../../environments/environment';
import type { Account } from '../services/firebase/sign-in.service';
import type { Answer, Inputs } from '../services/overlays/overlays.service';
import { Action, Field, Option, UiFeedbackService } from '../services/uiFeedback/uiFeedback.service';

/** What a test decides about the world around a page. */
export class World {
  /** Every text that was shown: of a question its message, of an alert "title: message". */
  readonly said: string[] = [];
  /** The modals that were opened for the present account, with their inputs. */
  readonly opened: { page: string; inputs: Record<string, unknown> }[] = [];
  /** Mails that the sign-in service was asked to send. */
  readonly mails: string[] = [];
  /** Answers to dialogs by their header and to modals by their class. A question without one is answered with its action. */
  answers: Record<string, unknown> = {};
  /** Answers of the cloud functions by route; every other route fails with "not found". */
  cloud: Record<string, (body: never) => unknown> = {};
  /** Passwords by address. */
  readonly passwords = new Map<string, string>();

  answer<T>(header: string, otherwise: T): T {
    return header in this.answers ? (this.answers[header] as T) : otherwise;
  }
}

/** Says nothing on a screen, and answers by itself. */
export class TestFeedback extends UiFeedbackService {
  constructor(private readonly world: World) {
    super();
  }

  override async presentAlert(title: string, subtitle: string | null, message: string | null): Promise<void> {
    this.world.said.push([title, subtitle, message].filter(Boolean).join(': '));
  }

  override async showToast({ message }: { message?: unknown }): Promise<void> {
    this.world.said.push(String(message));
  }

  override async confirm(header: string, message: string | null): Promise<boolean> {
    this.world.said.push(message ?? header);
    return this.world.answer(header, true);
  }

  override async ask<Answer extends string>(
    header: string,
    subtitle: string | null,
    _answers: readonly Answer[],
    message?: string | null,
    atTap?: (answer: Answer) => void,
  ) {
    this.world.said.push([header, subtitle, message].filter(Boolean).join(': '));
    const answer = this.world.answer<Answer | null>(header, null);
    if (answer) atTap?.(answer);
    return answer;
  }

  override async prompt(header: string, fields: Field[]): Promise<Record<string, string> | null> {
    this.world.said.push(header);
    return this.world.answer(header, Object.fromEntries(fields.map(({ name, value }) => [name, String(value ?? '')])));
  }

  override async promptFor<Answer extends string>(header: string, _fields: Field[], _actions: readonly Answer[]) {
    this.world.said.push(header);
    return this.world.answer<{ action: Answer; typed: Record<string, string> } | null>(header, null);
  }

  override async choose<T>(header: string, options: Option<T>[], chosen: T | null): Promise<T | null> {
    this.world.said.push(header);
    return this.world.answer(header, chosen ?? options[0]?.value ?? null);
  }

  override async chooseSeveral<T>(header: string, _options: Option<T>[], chosen: readonly T[]): Promise<T[] | null> {
    this.world.said.push(header);
    return this.world.answer(header, [...chosen]);
  }

  /** Runs the action whose text is the answer; "Cancel" without one. */
  override async actions(header: string, entries: Action[]): Promise<void> {
    this.world.said.push(header);
    await entries.find(({ text }) => text === this.world.answer(header, 'Cancel'))?.run?.();
  }

  override async busy<T>(work: PromiseLike<T>): Promise<T> {
    return work;
  }
}

/** Opens no modal: the answer `{ role, data }` stands in the world under the name of its class. */
export class TestOverlays {
  constructor(private readonly world: World) {}

  async openModal<C extends { result: { close(): void } }>(
    load: () => Promise<Type<C>>,
    inputs: Inputs<C> = {},
  ): Promise<Answer<C> | undefined> {
    const { name } = await load();
    const page = name.replace(/^_/, ''); // the bundler renames some classes
    this.world.opened.push({ page, inputs });
    return this.world.answer(page, undefined);
  }

  readonly openPopover = this.openModal;

  closeAll(): void {
    this.world.opened.length = 0;
  }
}

/** The sign-in service with accounts that live as long as the test. A new account's record is written by the test, as the server would. */
export class TestSignIn {
  readonly account = new ReplaySubject<Account | null>(1);
  private current: Account | null = null;

  constructor(
    private readonly world: World,
    uid: string | null,
  ) {
    this.become(uid && { uid, email: `${uid}@quellon.test` });
  }

  async signIn(email: string, password: string): Promise<Account> {
    if (this.world.passwords.get(email) !== password)
      throw Object.assign(new Error('The supplied auth credential is incorrect.'), { code: 'auth/invalid-credential' });
    return this.become({ uid: uidOf(email), email });
  }

  async signUp(email: string, password: string): Promise<Account> {
    if (this.world.passwords.has(email)) throw new Error('The email address is already in use by another account.');
    this.world.passwords.set(email, password);
    return this.become({ uid: uidOf(email), email });
  }

  async signOut(): Promise<void> {
    this.become(null);
  }

  async sendPasswordReset(email: string): Promise<void> {
    if (!email) throw new Error('The email address is badly formatted.');
    this.world.mails.push(`reset ${email}`);
  }

  async sendVerification(): Promise<void> {
    this.world.mails.push(`verify ${this.current?.email}`);
  }

  async emailVerified(): Promise<boolean> {
    return true;
  }

  async accountGone(): Promise<boolean> {
    return false;
  }

  async idToken(): Promise<string> {
    if (!this.current) throw new Error('Nobody is signed in.');
    return `token of ${this.current.uid}`;
  }

  private become<A extends Account | null | ''>(account: A): A {
    this.current = account || null;
    this.account.next(this.current);
    return account;
  }
}

/** "ben@quellon.test" is the account "ben". */
const uidOf = (email: string): string => email.split('@')[0];

/** The cloud functions as the test answers them. */
export class TestCloud implements HttpBackend {
  private readonly start = `${environment.functionsURL}/stripeExpressApp`;

  constructor(private readonly world: World) {}

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return defer(() => from(this.answer(request)));
  }

  private async answer({ url, body }: HttpRequest<unknown>): Promise<HttpEvent<unknown>> {
    const work = this.world.cloud[url.replace(this.start, '')];
    try {
      if (!work) throw new Error('not found');
      return new HttpResponse({ status: 200, url, body: await work(body as never) });
    } catch (error) {
      if (error instanceof HttpErrorResponse) throw error;
      throw new HttpErrorResponse({ status: 404, url, error: { message: (error as Error).message } });
    }
  }
}

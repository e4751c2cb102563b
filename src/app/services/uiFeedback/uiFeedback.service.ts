import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { AlertOptions, ToastOptions } from '@ionic/angular';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { NEVER, type Observable } from 'rxjs';

import { chartLinkTexts } from '../../../rules/chart-link';
import { Outgoing } from '../database/outgoing.service';
import { isLost } from '../unanswered';
import { ChartLinksService } from './chart-links.service';
import { easeTyping, ignoreSecondTaps, withoutTaps } from './taps';
import { pageLeft, pageOpened } from './toast-end';
import { leaveRoomFor } from './toast-room';

export const NO_CONNECTION = 'There is no connection. Please try again.';
export const MUST_SIGN_IN = 'You must create an account or login to access this feature.';
/** Of what has been written and only waits to be sent. It is gone with the window, and phones close that without asking. */
export const NOT_SENT_YET = 'This is sent when the connection is back. Keep the app open until then.';

export interface Field {
  name: string;
  value?: string | number | null;
  placeholder?: string;
  label?: string;
  /** What a number field offers; other numbers can be typed. */
  min?: number;
  max?: number;
  type?: 'text' | 'number' | 'email' | 'password' | 'textarea' | 'date' | 'tel' | 'url';
}

export interface Option<T> {
  value: T;
  label: string;
}

export interface Action {
  text: string;
  icon?: string;
  /** Drawn as a warning: the action deletes something. */
  danger?: boolean;
  run?: () => unknown;
}

/** A refusal whose message needs a heading of its own. */
export class Refusal extends Error {
  constructor(
    readonly heading: string,
    message: string,
  ) {
    super(message);
  }
}

/** A short text is a toast, a title with a message is an alert. */
type Words = string | [title: string, message: string | null, subtitle?: string];

/** A success as `report` tells it; what is more than words is up to the screen. */
export type Success = Words | (() => Promise<void>) | null;

/**
 * The one way to talk to people. Text from people, records or servers is always shown as text; `<br>` alone breaks a line.
 */
@Injectable({ providedIn: 'root' })
export class UiFeedbackService {
  private readonly alerts = inject(AlertController);
  private readonly toasts = inject(ToastController);
  private readonly sheets = inject(ActionSheetController);
  private readonly loadings = inject(LoadingController);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly outgoing = inject(Outgoing);

  /** What the utility menu shows. */
  utilityMode: 'utility' | 'cart' = 'utility';
  /** The dialogs that are open, by their words. The second half of a double tap would open the same once more. */
  private readonly open = new Set<string>();
  private toasted = Promise.resolve();

  constructor() {
    this.outgoing.refusedLater.subscribe((error) => void this.presentAlert('Error', null, reasonOf(error)));
    ignoreSecondTaps();
  }

  async presentAlert(title: string, subtitle: string | null, message: string | null): Promise<void> {
    const said = `${title} ${subtitle} ${message}`;
    if (this.open.has(said)) return;
    this.open.add(said);
    const alert = await this.alerts.create({ header: title, subHeader: subtitle ?? undefined, message: lines(message), buttons: ['OK'] });
    void alert.onDidDismiss().then(() => this.open.delete(said));
    await alert.present();
  }

  async presentToast(message: string, duration: number): Promise<void> {
    await this.showToast({ message, duration });
  }

  /** Stays until it is closed, or until the page that it speaks of is left. */
  async presentToastWithOptions(message: string, _showclose: boolean, closeButtonText: string): Promise<void> {
    await this.showToast({ message, buttons: [closeButton(closeButtonText)] }, pageLeft(this.router));
  }

  /** News of another page, of several, or of none: they stay until they are closed, or until that page is opened. */
  async presentNews(message: string, page: string | null): Promise<void> {
    await this.showToast({ message, buttons: [closeButton()] }, page === null ? NEVER : pageOpened(this.router, page));
  }

  /** "Cancel" and one action. */
  async confirm(header: string, message: string | null, action: string, refusal = 'Cancel'): Promise<boolean> {
    const buttons = [{ text: refusal, role: 'cancel' }, answerButton(action, 'confirm')];
    return (await this.answer({ header, message: lines(message), buttons })).role === 'confirm';
  }

  /** Before anything that is stored goes for good: under a mouse its bin is only one click away. */
  confirmDelete(what: string): Promise<boolean> {
    return this.confirm('Delete', `Delete ${what}?`, 'Delete');
  }

  /** A question with answers of its own: the one that was pressed, or null. Windows are opened `atTap`: later, Safari blocks them. */
  async ask<Answer extends string>(
    header: string,
    subtitle: string | null,
    answers: readonly Answer[],
    message: string | null = null,
    atTap?: (answer: Answer) => void,
  ) {
    const { role } = await this.answer({
      header,
      subHeader: subtitle ?? undefined,
      message: lines(message),
      buttons: answers.map((text) => ({ ...answerButton(text), handler: () => atTap?.(text) })),
    });
    return answers.find((text) => text === role) ?? null;
  }

  /** What was typed, by field name, or null when it was cancelled. */
  async prompt(header: string, fields: Field[], action: string, message: string | null = null): Promise<Record<string, string> | null> {
    return (await this.promptFor(header, fields, [action], message))?.typed ?? null;
  }

  /** The same with several actions: which one was pressed, and what was typed. */
  async promptFor<Answer extends string>(
    header: string,
    fields: Field[],
    actions: readonly Answer[],
    message: string | null = null,
  ): Promise<{ action: Answer; typed: Record<string, string> } | null> {
    const { role, data } = await this.answer<Record<string, string>>({
      header,
      message: lines(message),
      inputs: fields.map(({ label, type = 'text', ...field }) => ({
        ...field,
        type,
        placeholder: field.placeholder ?? label,
        attributes: { 'aria-label': label ?? field.placeholder ?? header },
      })),
      buttons: [{ text: 'Cancel', role: 'cancel' }, ...actions.map((text) => ({ text, role: text }))],
    });
    const action = actions.find((text) => text === role);
    return action ? { action, typed: data?.values ?? {} } : null;
  }

  /** One of the options, or null. */
  async choose<T>(header: string, options: Option<T>[], chosen: T | null, action = 'Ok', message: string | null = null): Promise<T | null> {
    const picked = await this.pick(header, options, 'radio', (value) => value === chosen, action, message);
    return typeof picked === 'number' ? options[picked].value : null;
  }

  /** Any number of the options, or null when it was cancelled. */
  async chooseSeveral<T>(
    header: string,
    options: Option<T>[],
    chosen: readonly T[],
    action = 'Ok',
    message: string | null = null,
  ): Promise<T[] | null> {
    const picked = await this.pick(header, options, 'checkbox', (value) => chosen.includes(value), action, message);
    return Array.isArray(picked) ? picked.map((index: number) => options[index].value) : null;
  }

  private async pick<T>(
    header: string,
    options: Option<T>[],
    type: 'radio' | 'checkbox',
    checked: (value: T) => boolean,
    action: string,
    message: string | null,
  ): Promise<unknown> {
    const { role, data } = await this.answer<unknown>({
      header,
      message: lines(message),
      inputs: options.map(({ value, label }, index) => ({ type, label, value: index, checked: checked(value) })),
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: action, role: 'confirm' },
      ],
    });
    return role === 'confirm' ? data?.values : null;
  }

  /** What is asked already counts as cancelled. */
  private async answer<Values>(question: AlertOptions): Promise<{ role?: string; data?: { values: Values } }> {
    const asked = `${question.header} ${question.message}`;
    if (this.open.has(asked)) return {};
    this.open.add(asked);
    try {
      const alert = await this.alerts.create(question);
      await alert.present();
      easeTyping(alert);
      return await alert.onDidDismiss();
    } finally {
      this.open.delete(asked);
    }
  }

  /**
   * A list of choices from the bottom edge; "Cancel" stands last. Answers when it is closed. One with an id takes the place of the one before:
   * what comes by itself would pile up.
   */
  async actions(header: string, entries: Action[], refusal = 'Cancel', id?: string): Promise<void> {
    if (id) await this.sheets.dismiss(undefined, undefined, id).catch(() => {}); // mostly there is none
    const sheet = await this.sheets.create({
      ...(id ? { id } : {}),
      header,
      buttons: [
        ...entries.map(({ text, icon, danger, run }) => ({
          text,
          icon,
          role: danger ? 'destructive' : undefined,
          handler: () => void run?.(),
        })),
        { text: refusal, icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
    await sheet.onDidDismiss();
  }

  /**
   * Waits until the work is accepted, then says so, or that it waits for the connection. A refusal is shown with its reason, or in the words of
   * the screen; false means that the screen should stay as it is.
   */
  async report(work: PromiseLike<unknown>, success: Success = null, refusal: Words | null = null): Promise<boolean> {
    const { postponed } = this.outgoing;
    try {
      await work;
    } catch (error) {
      console.error(error);
      const heading = error instanceof Refusal ? error.heading : null;
      await (refusal ? this.tell(refusal) : this.presentAlert('Error', heading, reasonOf(error)));
      return false;
    }
    if (this.outgoing.postponed > postponed) await this.presentToast(NOT_SENT_YET, 4000);
    else if (typeof success === 'function') await success();
    else if (success) await this.tell(success);
    return true;
  }

  private async tell(words: Words): Promise<void> {
    if (typeof words === 'string') return this.presentToast(words, 2000);
    const [title, message, subtitle = null] = words;
    await this.presentAlert(title, subtitle, message);
  }

  /** A loading overlay while the work runs, closed in every outcome. */
  async busy<T>(work: PromiseLike<T>, message?: string): Promise<T> {
    const answer = Promise.resolve(work);
    answer.catch(() => {}); // a refusal may come before the overlay stands; it is thrown below
    const overlay = await withoutTaps(async () => {
      const created = await this.loadings.create({ message });
      await created.present();
      return created;
    });
    try {
      return await answer;
    } finally {
      await overlay.dismiss();
    }
  }

  /** The same for work that is mostly done at once: the overlay comes only when that takes longer, as without a connection. */
  busyIfSlow<T>(work: Promise<T>): Promise<T> {
    const late = setTimeout(() => this.busy(work).catch(() => {}), 1000); // whoever began the work hears of its failure
    return work.finally(() => clearTimeout(late));
  }

  // ---- Chart links ----

  async analysisLaunch(urls: string[]): Promise<void> {
    void this.injector.get(ChartLinksService).offer(urls);
  }

  returnHeadingMessageFromQueryParams = chartLinkTexts;
  addAnalysis = (): Promise<string | null> => this.injector.get(ChartLinksService).ask();

  /** For what is no longer true. With an id only that message: another may have taken its place. */
  async closeToast(id?: string): Promise<void> {
    const shown = await this.toasts.getTop();
    if (!id || shown?.id === id) await shown?.dismiss();
  }

  /**
   * A toast with a look and buttons of its own, until it is no longer wanted. Any toast takes the place of the one before, also when several
   * come at once.
   */
  showToast(options: ToastOptions, until: Observable<unknown> = NEVER): Promise<void> {
    const shown = this.toasted.then(async () => {
      await this.closeToast();
      const positionAnchor = options.position === 'top' ? barsOnScreen() : undefined;
      const toast = await this.toasts.create({ color: 'dark', positionAnchor, ...options });
      void (options.duration ? toast.present() : leaveRoomFor(toast));
      const ending = until.subscribe(() => void toast.dismiss());
      void toast.onDidDismiss().then(() => ending.unsubscribe());
    });
    this.toasted = shown.catch(() => {});
    return shown;
  }
}

const closeButton = (text = '') => ({ text: text || 'Ok', role: 'cancel' });

/** A message at the top stands below them: they are the way out, and it may stay for minutes. */
const barsOnScreen = (): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('ion-router-outlet > .ion-page:not(.ion-page-hidden) ion-header')].at(-1);

/** What deletes something looks like a warning. */
const answerButton = (text: string, role = text) => ({ text, role, cssClass: /^(delete|remove)\b/i.test(text) ? 'warning' : '' });

/** Alerts show plain text, in which a line break stands for the tag. */
const lines = (text: string | null): string | undefined => text?.replace(/<br\s*\/?>/gi, '\n');

/** What a person can read of an error: the server's own words, or the message without the SDK's name and code. */
export function reasonOf(error: unknown): string {
  const { code, error: answer, message } = (error ?? {}) as ErrorLike;
  if (String(code).endsWith('permission-denied')) return 'You do not have permission to do this.';
  if (code === 'not-found') return 'Somebody else has deleted this in the meantime.';
  if (code === 'auth/invalid-credential') return 'The email address or the password is wrong.';
  if (code === 'auth/missing-email') return 'Enter an email address.';
  if (isLost(error)) return NO_CONNECTION;
  const words = answer?.error?.message ?? answer?.message ?? message;
  const text = typeof words === 'string' ? words : String(error);
  return text.replace(/^Firebase( Storage)?: /, '').replace(/ \([a-z]+\/[a-z-]+\)\.?$/, '');
}

/** An SDK's error has a code, one of the cloud functions the answer's body, which may hand on the card provider's own error. */
interface ErrorLike {
  code?: unknown;
  error?: { message?: unknown; error?: { message?: unknown } | null } | null;
  message?: unknown;
}

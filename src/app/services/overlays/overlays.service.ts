import { inject, Injectable, InputSignal, ModelSignal, signal, Type } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';

import { oneAtATime } from '../one-at-a-time';
import { LOAD_AGAIN, whyMissed } from '../updates/missed-part';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import type { ModalResult } from './modal-result';

type InputOf<S> = S extends InputSignal<infer V> ? V : S extends ModelSignal<infer V> ? V : never;
/** What a modal takes, read from its class. */
export type Inputs<C> = { [K in keyof C as [InputOf<C[K]>] extends [never] ? never : K]?: InputOf<C[K]> };
/** What it answers. */
export type Answer<C> = C extends { result: ModalResult<infer R, infer Role> } ? { role: Role; data: R } : never;

type Look = Pick<ModalOptions, 'cssClass' | 'breakpoints' | 'initialBreakpoint' | 'backdropDismiss'>;

/** For editors that fill the window: the Escape key means something in their text and must not throw it away. */
export const LONG_TEXT: Look = { cssClass: 'modal-full', backdropDismiss: false };

/** A swipe that was asked about ends as "handler". */
const NO_ANSWER = ['cancel', 'backdrop', 'gesture', 'handler'];

/** The kit says that popovers are modal, but not what they are. */
const NAMED = { role: 'dialog', 'aria-label': 'Options' };

/** While the code of one is on its way: gives it up. */
export const fetchingWindow = signal<(() => void) | null>(null);

@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly ui = inject(UiFeedbackService);
  private readonly opening = oneAtATime();

  /** Opens a modal whose code is fetched now, and waits for its answer; undefined when it was closed without one. */
  async openModal<C extends { result: { close(): void } }>(
    load: () => Promise<Type<C>>,
    inputs: Inputs<C> = {},
    look: Look = {},
  ): Promise<Answer<C> | undefined> {
    return this.answer(load, (component) => this.modals.create({ component, componentProps: inputs, ...look }));
  }

  /** The same for something small, beside what was pressed or in the middle; a tap elsewhere closes it without an answer. */
  async openPopover<C extends { result: { close(): void } }>(
    load: () => Promise<Type<C>>,
    inputs: Inputs<C>,
    event?: Event,
  ): Promise<Answer<C> | undefined> {
    return this.answer(load, (component) =>
      this.popovers.create({ component, componentProps: inputs, event, cssClass: 'popover-form', htmlAttributes: NAMED }),
    );
  }

  /** The second half of a double tap would open the same once more. */
  private async answer<C>(
    load: () => Promise<Type<C>>,
    create: (component: Type<C>) => Promise<HTMLIonModalElement | HTMLIonPopoverElement>,
  ): Promise<Answer<C> | undefined> {
    const overlay = await this.opening(async () => {
      const givenUp = new Promise<void>((giveUp) => fetchingWindow.set(giveUp));
      const loaded = load().catch((error: unknown) => this.loadAgain(load, error));
      const component = await Promise.race([givenUp, loaded]).finally(() => fetchingWindow.set(null));
      if (!component) return;
      const below = openOverlays().at(-1);
      const created = await create(component);
      // From screen readers the kit hides the page alone.
      below?.setAttribute('aria-hidden', 'true');
      void created.onWillDismiss().then(() => below?.removeAttribute('aria-hidden'));
      await created.present();
      return created;
    });
    const { role, data } = (await overlay?.onDidDismiss()) ?? {};
    return role && !NO_ANSWER.includes(role) ? ({ role, data } as Answer<C>) : undefined;
  }

  /** The connection may have been gone for a moment. */
  private async loadAgain<C>(load: () => Promise<C>, error: unknown): Promise<C | void> {
    console.error(error);
    const reason = await whyMissed(error);
    const component = reason ? null : await load().catch(console.error);
    return component ?? this.ui.presentAlert('Error', null, reason ?? LOAD_AGAIN);
  }

  /** Closes what lies on top of the page or is on its way there, as a tap beside it would; false when nothing does. */
  closeTop(): boolean {
    const giveUp = fetchingWindow();
    if (giveUp) {
      giveUp();
      return true;
    }
    const top = openOverlays().at(-1);
    if (top?.matches(':has(~ ion-loading:not(.overlay-hidden))')) return true; // it is at work, perhaps on a payment
    const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
    void (top ? top.dismiss(undefined, 'backdrop') : menu?.close());
    return !!top || !!menu;
  }

  /** The same with every dialog at once. */
  closeAll(): void {
    for (const overlay of openOverlays()) void overlay.dismiss(undefined, 'cancel');
  }
}

const openOverlays = (): HTMLIonModalElement[] => [
  ...document.querySelectorAll<HTMLIonModalElement>(':is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)'),
];

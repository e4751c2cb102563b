import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController, type NavigationOptions } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { fromEvent, map, tap } from 'rxjs';

import { environment } from '../../../environments/environment';
import { isRoute, linkIn } from '../../../rules/links';
import { Device } from '../device/device.service';
import { asAddress } from '../page-address';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** What marks the kind of a link that is no page of the app, wherever it stands in the text; the first one that is found decides. */
const KINDS = ['mailto:', 'tel:', 'sms:', 'launch:', 'rate:', 'geo:', 'http'] as const;

/** Phones begin what is typed with a capital: "Https://…". */
const kindOf = (link: string) => (isRoute(link) ? undefined : KINDS.find((mark) => link.toLowerCase().includes(mark)));

/** Whether a link is no page of the app. */
export const leadsOut = (link: string): boolean => !!kindOf(link);

/** Follows the links that people write: staff in menus and records, and whoever writes rich text and page scripts. */
@Injectable({ providedIn: 'root' })
export class LinksService {
  private readonly device = inject(Device);
  private readonly platform = inject(Platform);
  private readonly nav = inject(NavController);
  private readonly menus = inject(MenuController);
  private readonly ui = inject(UiFeedbackService);
  private readonly destroyed = inject(DestroyRef);

  /** Rich text and page scripts ask for pages, links and menus through events on the document. */
  constructor() {
    const asked = (name: string) =>
      fromEvent<CustomEvent<unknown>>(document, name).pipe(
        takeUntilDestroyed(this.destroyed),
        tap((event) => event.preventDefault()),
        map(({ detail }) => detail),
      );
    asked('routeTo').subscribe((link) => typeof link === 'string' && void this.follow(link));
    asked('openMenu').subscribe((menu) => this.openMenu(menu === 'utility' ? 'utility' : 'feature'));
  }

  openMenu(menu: string): void {
    if (menu === 'feature') void this.menus.open('start');
    if (menu === 'utility') void this.menus.open('end');
  }

  /** What a tap on a message does. */
  async followIn(text: string): Promise<void> {
    const link = linkIn(text);
    if (link) await this.follow(link);
  }

  /** When something is done. A website opens beside the app, which goes on to its own page then. */
  async leadOn(link: string | null, page: string): Promise<void> {
    if (!link || !(await this.follow(link, undefined, true))) await this.follow(page);
  }

  /** True when it led to a page of the app. Links that come `late` follow work that a tap has begun. */
  async follow(link: string, options?: NavigationOptions, late = false): Promise<boolean> {
    const kind = kindOf(link);
    const query = new URLSearchParams(link.split('?')[1]);
    try {
      if (!kind) await this.nav.navigateForward(asAddress(link), options);
      else if (kind === 'launch:') await this.launch(query);
      else if (kind === 'rate:') await this.rate(query);
      else if (kind === 'http' || !this.device.isPhone) await this.openWindow(link, late);
      else await this.useService(kind, link.split(new RegExp(kind, 'i'))[1].split(/[?:]/)[0], query);
      return !kind;
    } catch (error) {
      console.error(error);
      return false;
    }
  }

  /** Browsers block a window that nobody has just asked for with a tap; Safari, any that does not come while it answers the tap. */
  private async openWindow(link: string, late: boolean): Promise<void> {
    const isAsked = navigator.userActivation?.isActive !== false && !(late && 'GestureEvent' in window);
    if (this.device.isPhone || isAsked) await this.device.openWindow(link);
    else await this.ui.actions(link, [{ text: 'Open', icon: 'open', run: () => this.device.openWindow(link) }], undefined, 'website');
  }

  private async useService(kind: 'mailto:' | 'tel:' | 'sms:' | 'geo:', target: string, query: URLSearchParams): Promise<void> {
    const body = query.get('body') ?? '';
    if (kind === 'tel:') await this.device.launch(`tel:${target}`);
    // iPhones take the text behind "&", everything else behind "?".
    if (kind === 'sms:') await this.device.launch(`sms:${target}${this.platform.is('ios') ? '&' : '?'}body=${encodeURIComponent(body)}`);
    if (kind === 'geo:') console.info('not available on apps');
    if (kind !== 'mailto:') return;
    const cc = query.get('cc');
    const isHtml = query.get('isHtml') === 'true';
    await this.device.writeMail({ to: [target], cc: cc ? [cc] : [], subject: query.get('subject') ?? '', body, isHtml });
  }

  private async launch(query: URLSearchParams): Promise<void> {
    if (!this.device.isPhone) return alert('Cannot launch apps in web app');
    const app = query.get(this.platform.is('ios') ? 'uri' : 'packageName');
    const launched = app ? await this.device.launch(app).catch(() => false) : false;
    if (!launched) await this.openStorePage(query);
  }

  private async rate(query: URLSearchParams): Promise<void> {
    if (!this.device.isPhone) return this.openStorePage(query);
    await this.device.askForReview().catch(async (error: unknown) => {
      if (!this.platform.is('android')) throw error;
      await this.device.launch(`market://details?id=${environment.appId}`);
    });
  }

  /** Where the other app can be had, if the link says so. */
  private async openStorePage(query: URLSearchParams): Promise<void> {
    const store = this.platform.is('ios') ? 'appstore' : this.platform.is('android') ? 'playstore' : null;
    const page = store && (query.get(store) ?? query.get(`${store}Address`));
    if (page) await this.device.openWindow(page);
    else console.info('cannot launch. dont have store url for redirect');
  }
}

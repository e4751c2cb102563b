import { Component, inject, Input } from '@angular/core';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';

import type { MenuEntry } from '../../../records/theme';
import { unreadBehind } from '../../../rules/inbox';
import { AuthService } from '../../services/auth/auth.service';
import { leadsOut, LinksService } from '../../services/auth/links.service';
import { asAddress } from '../../services/page-address';

/** One link of a side menu. */
@Component({
  selector: 'app-menu-row',
  standalone: false,
  template: `
    <ion-item class="sidemenuitem" button [detail]="!!entry.route" [aria-current]="isOpen && 'page'" (click)="open()">
      @if (entry.icon) {
        <ion-icon slot="start" class="icon" [name]="entry.icon" />
      }
      <ion-label class="header">{{ entry.title }}</ion-label>
      @if (messages; as count) {
        <ion-badge slot="end" color="danger">{{ count }}</ion-badge>
      }
    </ion-item>
    @if (entry.dropdownPages?.length) {
      <div role="listitem">
        <ion-button
          fill="clear"
          aria-label="More"
          [aria-expanded]="!!entry.dropdownOpen"
          (click)="entry.dropdownOpen = !entry.dropdownOpen"
        >
          <ion-icon slot="icon-only" class="icon" [name]="entry.dropdownOpen ? 'arrow-dropup' : 'arrow-dropdown'" />
        </ion-button>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }
    div {
      position: absolute;
      inset: 4px 36px auto auto;
      z-index: 1;
    }
    ion-button {
      width: 44px;
      height: 44px;
      margin: 0;
      --color: var(--sidemenuicon);
    }
    ion-item:not(:last-child) ion-label {
      margin-inline-end: 48px;
    }
  `,
})
export class MenuRowComponent {
  private readonly router = inject(Router);
  private readonly auth = inject(AuthService);
  private readonly menus = inject(MenuController);
  private readonly links = inject(LinksService);
  @Input({ required: true }) entry!: Partial<MenuEntry>;

  get isOpen(): boolean {
    return !!this.entry.route && asAddress(this.entry.route) === this.router.url;
  }

  get messages(): number {
    return unreadBehind(this.entry.route, this.auth.badges);
  }

  async open(): Promise<void> {
    const { route } = this.entry;
    if (!route) return;
    const closed = this.closeMenu();
    if (!leadsOut(route)) await closed; // Safari opens a window only while it answers the tap
    await this.links.follow(route);
  }

  /** Whoever knows the way presses while the menu still slides in: until it stands, it does not close. After a short swipe it slides back. */
  private async closeMenu(): Promise<void> {
    const sliding = (await this.menus.isOpen()) ? null : document.querySelector('ion-menu.show-menu');
    const ends = ['ionDidOpen', 'ionDidClose'];
    if (sliding) await new Promise((ended) => ends.forEach((end) => sliding.addEventListener(end, ended, { once: true })));
    await this.menus.close();
  }
}

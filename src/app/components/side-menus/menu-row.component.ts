import { Component, inject, Input } from '@angular/core';
import { Router } from '@angular/router';
import { MenuController, NavController } from '@ionic/angular';

import type { MenuEntry } from '../../../records/theme';
import { AuthService } from '../../services/auth/auth.service';

/** One link of a side menu. */
@Component({
  selector: 'app-menu-row',
  standalone: false,
  template: `
    <ion-item
      class="sidemenuitem"
      button
      [detail]="!!entry.route"
      [attr.aria-current]="entry.route === router.url ? 'page' : null"
      (click)="open()"
    >
      @if (entry.icon) {
        <ion-icon slot="start" class="icon" aria-hidden="true" [name]="entry.icon" />
      }
      <ion-label class="header">{{ entry.title }}</ion-label>
      @if (messages; as count) {
        <ion-badge slot="end" color="danger">{{ count }}</ion-badge>
      }
      @if (entry.dropdownPages?.length) {
        <ion-button slot="end" fill="clear" [attr.aria-label]="entry.dropdownOpen ? 'Close' : 'Open'" (click)="toggle($event)">
          <ion-icon slot="icon-only" class="icon" [name]="entry.dropdownOpen ? 'arrow-dropup' : 'arrow-dropdown'" />
        </ion-button>
      }
    </ion-item>
  `,
})
export class MenuRowComponent {
  readonly router = inject(Router);
  private readonly auth = inject(AuthService);
  private readonly menus = inject(MenuController);
  private readonly nav = inject(NavController);
  @Input({ required: true }) entry!: Partial<MenuEntry>;

  get messages(): number {
    return (this.entry.route === '/support' && this.auth.badges?.newSupportMessages) || 0;
  }

  async open(): Promise<void> {
    if (!this.entry.route) return;
    await this.menus.close();
    await this.nav.navigateForward(this.entry.route);
  }

  toggle(event: Event): void {
    event.stopPropagation();
    this.entry.dropdownOpen = !this.entry.dropdownOpen;
  }
}

import { Component, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

import { OrderService } from '../../services/order/order.service';
import { PagesService } from '../../services/pages/pages.service';
import { ThemeService } from '../../services/theme/theme.service';
import { TimerService } from '../../services/timer/timer.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Links at hand on every page, the cart, and the next step of a running sequence. */
@Component({
  selector: 'app-utility-menu',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @if (pages.utilityMenuPage; as page) {
      <app-menu-page side="Utility" [page]="page" />
    } @else {
      <ion-header>
        <ion-toolbar class="navbar">
          <ion-title>Utilities</ion-title>
          @if (intervalWaits) {
            <ion-buttons slot="end">
              <ion-button icon="play" aria-label="Next" (click)="triggerSequenceNext()" />
            </ion-buttons>
          }
        </ion-toolbar>
        @if (order.cart.length) {
          <ion-toolbar class="navbar">
            <ion-segment [(ngModel)]="ui.utilityMode">
              <ion-segment-button value="utility" aria-label="Utilities"><ion-icon name="more" /></ion-segment-button>
              <ion-segment-button value="cart" aria-label="Cart"><ion-icon name="cart" /></ion-segment-button>
            </ion-segment>
          </ion-toolbar>
        }
      </ion-header>
      <ion-content class="sidemenucontent">
        @if (order.cart.length && ui.utilityMode === 'cart') {
          <app-menu-cart />
        } @else {
          <app-menu-list [entries]="theme.utilities" />
        }
      </ion-content>
      <ion-footer class="sidemenucontent" role="none"><app-menu-maker-row side="end" /></ion-footer>
    }
  `,
})
export class UtilityMenuComponent {
  readonly theme = inject(ThemeService);
  readonly pages = inject(PagesService);
  readonly order = inject(OrderService);
  readonly ui = inject(UiFeedbackService);
  private readonly timer = inject(TimerService);
  private readonly menus = inject(MenuController);

  get intervalWaits(): boolean {
    return this.timer.interval?.type === 'triggered';
  }

  async triggerSequenceNext(): Promise<void> {
    this.timer.triggerNext = true;
    await this.menus.close('end');
  }
}

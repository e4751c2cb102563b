import { Component, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';

import type { CartItem } from '../../../records/order';
import { OrderService } from '../../services/order/order.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The cart in the utility menu, with the way to the checkout. */
@Component({
  selector: 'app-menu-cart',
  standalone: false,
  template: `
    <ion-list lines="inset">
      @for (line of order.cart; track $index) {
        <ion-item class="sidemenuitem">
          <ion-thumbnail slot="start"><img alt="" [src]="line.product.imageUrls[0] || theme.images.inappicon" /></ion-thumbnail>
          <ion-label>
            <h2 class="header">{{ line.product.title | capitals }} ({{ line.quantity }})</h2>
            <p class="chosen">{{ options(line) }}</p>
          </ion-label>
          <ion-chip slot="end">\${{ line.price }}</ion-chip>
        </ion-item>
      }
      <ion-item class="sidemenuitem checkout" button lines="none" [detail]="true" (click)="routeToCheckout()">
        <ion-thumbnail slot="start"><img alt="" [src]="theme.images.inappicon" /></ion-thumbnail>
        <ion-label>
          <h2 class="header">Checkout</h2>
          <p class="chosen">Inc. \${{ order.gst }} GST</p>
        </ion-label>
        <ion-chip slot="end">\${{ order.total }}</ion-chip>
      </ion-item>
    </ion-list>
  `,
  styles: `
    ion-thumbnail {
      --size: 40px;
      --border-radius: 6px;
      margin-inline-end: 12px;
    }
    .header {
      text-wrap: balance;
    }
    .chosen {
      color: var(--sidemenuheading);
      font-size: 14px;
    }
    ion-chip {
      margin-inline-start: 8px;
      border: 1px solid var(--sidemenuinnerborder);
      background: transparent;
      color: var(--sidemenuheading);
    }
    .checkout {
      --background: var(--orderbuttonbackground);
      --border-radius: 10px;
      --detail-icon-color: var(--orderbuttontext);
      --sidemenuheading: var(--orderbuttontext);
      --sidemenuinnerborder: color-mix(in srgb, var(--orderbuttontext) 45%, transparent);
      margin: 12px;
      border: 1px solid var(--sidemenuinnerborder);
      border-radius: 10px;
    }
    // Beside the page the menu is narrower.
    :host-context(.menu-pane-visible) .checkout ion-thumbnail {
      display: none;
    }
  `,
})
export class MenuCartComponent {
  readonly order = inject(OrderService);
  readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly menus = inject(MenuController);
  private readonly nav = inject(NavController);

  options({ product }: CartItem): string {
    return product.options.map(({ name }) => ` ${name},`).join('');
  }

  async routeToCheckout(): Promise<void> {
    await this.menus.close();
    await this.nav.navigateForward('/checkout');
    this.ui.utilityMode = 'utility';
  }
}

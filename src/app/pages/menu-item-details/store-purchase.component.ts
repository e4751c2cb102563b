import { Component, inject, input, OnDestroy, OnInit } from '@angular/core';
import { Subscription } from 'rxjs';

import type { Product } from '../../../records/product';
import { orderedCopy } from '../../../rules/price';
import { AppStore, type StoreNews, type StoreProduct } from '../../services/device/app-store.service';
import { InstantOrderService } from '../../services/order/instant-order.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/**
 * A product that the phone's app store sells: the store takes the payment, then the order is written. Without a `storeId` the card shows how
 * that would look, for pictures in the store.
 */
@Component({
  selector: 'app-store-purchase',
  standalone: false,
  template: `
    @let it = offered ?? sample();
    <ion-card class="displayItem product">
      <h1>{{ it?.title || 'Title' | capitals }}</h1>
      <p class="subheader">{{ it?.description || 'Description' }}</p>
      <ion-item lines="none">
        <ion-label>{{ it?.price ? it?.price + ' ' + it?.currency : 'Price : Currency' }}</ion-label>
      </ion-item>
      @if (it && !it.consumable) {
        <ion-item lines="none">
          <ion-label>Restore</ion-label>
          <ion-button slot="end" icon="cog" aria-label="Restore" (click)="restoreIapPurchase()" />
        </ion-item>
      }
      @if (it?.owned) {
        <ion-item lines="none"><ion-label>Owned</ion-label></ion-item>
      }
      @if (it && (it.consumable || !it.owned)) {
        <ion-button class="orderbutton" expand="block" (click)="orderIap()"><ion-icon slot="start" name="appstore" />Purchase</ion-button>
      }
    </ion-card>
  `,
  styleUrl: './product-card.scss',
})
export class StorePurchaseComponent implements OnInit, OnDestroy {
  private readonly store = inject(AppStore);
  private readonly instantOrder = inject(InstantOrderService);
  private readonly ui = inject(UiFeedbackService);

  readonly product = input.required<Product>();
  readonly storeId = input.required<string | null>();
  readonly sample = input<StoreProduct | null>(null);
  offered: StoreProduct | null = null;
  private news = new Subscription();

  ngOnInit(): void {
    const id = this.storeId();
    if (id) this.news = this.store.follow(id, this.product().iapType === 'consumable', this.record).subscribe((news) => this.receive(news));
  }

  ngOnDestroy(): void {
    this.news.unsubscribe();
  }

  private readonly record = (): Promise<void> => this.instantOrder.record(orderedCopy(this.product(), []));

  private receive(news: StoreNews): void {
    if ('product' in news) this.offered = news.product;
    else void this.ui.presentAlert(news.failure, null, news.message);
  }

  async orderIap(): Promise<void> {
    const id = this.storeId();
    if (id) await this.store.order(id);
  }

  /** What is owned already becomes an order, one for each tap; else the store is asked for earlier purchases. */
  async restoreIapPurchase(): Promise<void> {
    if (!this.storeId()) return;
    if (this.offered?.owned) return this.record().catch((error: unknown) => console.error('Instant Order Error', error));
    await this.ui.busy(Promise.all([this.store.restore(), new Promise((done) => setTimeout(done, 3000))]));
    if (this.offered?.owned) return;
    const unknown = 'We cannot find a record of your having sucessfully purchased this product.';
    await this.ui.presentAlert('Restore Unavailable', null, `${unknown} Please contact support if you believe this to be in error.`);
  }
}

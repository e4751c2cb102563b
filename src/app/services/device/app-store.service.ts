/// <reference types="cordova-plugin-purchase" />
import { inject, Injectable, NgZone } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Observable } from 'rxjs';

import type { Product } from '../../../records/product';
import { logged } from '../logged';

/** A product as the phone's app store offers it. */
export interface StoreProduct {
  title: string;
  description: string;
  /** As the store writes it, with its sign. */
  price: string;
  currency: string;
  /** Can be bought again and again. */
  consumable: boolean;
  owned: boolean;
}

export type StoreNews = { product: StoreProduct } | { failure: 'Error' | 'Expired' | 'Cancelled'; message: string };

/** Purchases through the app store of the phone. Its plug-in is there on phones only. */
@Injectable({ providedIn: 'root' })
export class AppStore {
  private readonly zone = inject(NgZone);
  /** Payments whose order is written or being written: the store may report them several times, also a little later. */
  private readonly delivered = new Set<string>();

  get platform(): CdvPurchase.Platform {
    const { APPLE_APPSTORE, GOOGLE_PLAY } = CdvPurchase.Platform;
    return Capacitor.getPlatform() === 'ios' ? APPLE_APPSTORE : GOOGLE_PLAY;
  }

  /** The id under which this phone's store sells a product. */
  idOf({ iapIdAppstore, iapIdPlaystore }: Product): string | null {
    return { ios: iapIdAppstore, android: iapIdPlaystore }[Capacitor.getPlatform()] || null;
  }

  /**
   * What the store says about a product while somebody listens. A verified payment is finished once it is delivered; until then the store
   * keeps it and it is delivered with the next visit.
   */
  follow(id: string, consumable: boolean, deliver: () => Promise<void>): Observable<StoreNews> {
    const { platform } = this;
    const { store, ProductType, LogLevel, TransactionState, ErrorCode } = CdvPurchase;
    const isOpen = ({ products, state }: CdvPurchase.Transaction) =>
      state === TransactionState.APPROVED && products.some((product) => product.id === id);

    return new Observable<StoreNews>((listener) => {
      const tell = (news: StoreNews) => this.zone.run(() => listener.next(news));
      const offered = (product: CdvPurchase.Product) => {
        if (product.id === id) tell({ product: asStoreProduct(product) });
      };
      const approved = (payment: CdvPurchase.Transaction) => {
        if (isOpen(payment)) void payment.verify();
      };
      const verified = ({ sourceReceipt }: CdvPurchase.VerifiedReceipt) => {
        for (const payment of sourceReceipt.transactions.filter(isOpen)) void this.zone.run(() => this.complete(payment, deliver));
      };
      const failed = ({ code, message }: CdvPurchase.IError) => {
        const failure = code === ErrorCode.PAYMENT_CANCELLED ? 'Cancelled' : code === ErrorCode.PAYMENT_EXPIRED ? 'Expired' : 'Error';
        tell({ failure, message });
      };
      store.verbosity = LogLevel.DEBUG;
      store.minTimeBetweenUpdates = 0;
      store.when().productUpdated(offered).approved(approved).verified(verified);
      store.error(failed);
      store.register({ id, platform, type: consumable ? ProductType.CONSUMABLE : ProductType.NON_CONSUMABLE });
      void store
        .initialize([platform])
        .then(() => store.update())
        .then(() => store.localTransactions.forEach(approved));
      return () => [offered, approved, verified, failed].forEach((callback) => store.off(callback as () => void));
    });
  }

  /** Opens the store's own purchase dialog. */
  async order(id: string): Promise<void> {
    await CdvPurchase.store.get(id)?.getOffer()?.order();
  }

  /** Asks the store for everything that its user has bought before. */
  async restore(): Promise<void> {
    await CdvPurchase.store.restorePurchases();
  }

  private async complete(payment: CdvPurchase.Transaction, deliver: () => Promise<void>): Promise<void> {
    const { transactionId } = payment;
    if (this.delivered.has(transactionId)) return;
    this.delivered.add(transactionId);
    try {
      await deliver();
    } catch (error) {
      console.error('Instant Order Error', error);
      this.delivered.delete(transactionId);
      return;
    }
    await logged(payment.finish());
  }
}

const asStoreProduct = ({ title, description, pricing, type, owned }: CdvPurchase.Product): StoreProduct => ({
  title,
  description,
  price: pricing?.price ?? '',
  currency: pricing?.currency ?? '',
  consumable: type === CdvPurchase.ProductType.CONSUMABLE,
  owned,
});

import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';

import { type Booking, customerBookingsPath } from '../../../records/booking';
import type { CardPayment } from '../../../records/cloud-routes';
import { customerOrdersPath, type Order } from '../../../records/order';
import type { ChargeRecord } from '../../../records/payment';
import { userPath } from '../../../records/user';
import { HOUR } from '../../../rules/duration';
import { cents } from '../../../rules/money';
import { Database } from '../database/database.service';
import { DeviceMap } from '../device/device-map';
import { isLost, soon } from '../unanswered';

type Paid = Pick<Order & Booking, 'paid' | 'chargeId' | 'price' | 'paymentAmount'>;
export type Charge = Pick<ChargeRecord, 'id' | 'amount'>;

/** Not at the counter, as whoever had no answer may have done instead. */
const isCharged = (record: Paid | null): boolean => !!record?.paid && !!record.chargeId;

/** Nobody knows whether money has moved. Who simply tries again may pay twice, unless the server knows what was paid for. */
export class Unanswered extends Error {
  constructor(repeatable = false) {
    super(
      repeatable
        ? 'There was no answer. Please try again: you will not be charged twice.'
        : 'There was no answer, but the money may have moved all the same. Please check before you try again.',
    );
  }
}

/** Whether money may have moved: there was no answer, or the server, or its bank, failed on the way. */
export const isOpen = (error: unknown): boolean => isLost(error) || (error instanceof HttpErrorResponse && error.status >= 500);

/** The server notes each charge on what it has paid for. A lost answer is found there, also by who has reloaded the app since. */
@Injectable({ providedIn: 'root' })
export class Charges {
  private readonly database = inject(Database);
  /** Since when payments are without an answer, by the record that would be stored with them. */
  private readonly open = new DeviceMap<number>('unansweredCharges');

  async once({ amount, meta, paidFor, sale }: CardPayment, send: () => Promise<ChargeRecord>): Promise<Charge> {
    const [first, ...others] = sale.records ?? [];
    const path = `${(meta.type === 'product' ? customerOrdersPath : customerBookingsPath)(meta.uid)}/${first?.id ?? paidFor}`;
    if (first) {
      await this.refuseSecond(meta.uid, path);
      this.open.set(path, Date.now());
    }
    try {
      const charge = await send();
      this.open.delete(path);
      return charge;
    } catch (error) {
      if (!isOpen(error)) {
        this.open.delete(path);
        if (first) await this.refuseSecond(meta.uid, path); // the server may have told of it: once is enough
        throw error;
      }
      const record = await soon(this.database.live<Paid>(path), isCharged);
      if (!record) throw new Unanswered(true);
      this.open.delete(path);
      return { id: record.chargeId as string, amount: others.length ? amount : cents(record.paymentAmount ?? record.price) };
    }
  }

  private async refuseSecond(uid: string, path: string): Promise<void> {
    for (const [earlier, since] of this.open.all()) {
      if (!earlier.startsWith(`${userPath(uid)}/`) || earlier === path) continue;
      const charged = isCharged(await this.database.read<Paid>(earlier));
      // The server may note it a while later, but not after an hour. An older app has not stored the time.
      if (charged || !(since > Date.now() - HOUR)) this.open.delete(earlier);
      if (charged) throw new Error('Your earlier payment has arrived. Please look at what it has paid for before you pay again.');
    }
  }
}

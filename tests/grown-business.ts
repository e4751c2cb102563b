import { join } from 'node:path';

import { openDisk } from '../backend/firestore/disk';
import { openDocuments } from '../backend/firestore/documents';
import { records } from '../backend/firestore/records';
import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../src/records/booking';
import { customerFormsPath, FORM_SUBMISSION_ARCHIVE, type FormSubmission } from '../src/records/form-submission';
import { MEDIA } from '../src/records/media';
import { customerOrdersPath, type Order, ORDERS, ORDERS_ARCHIVE } from '../src/records/order';
import { type Subscription, subscriptionCopies, SUBSCRIPTIONS } from '../src/records/subscription';
import { SUBSCRIPTION_PAYMENTS } from '../src/records/subscription-payment';
import { membershipsPath, userPath, type UserRecord } from '../src/records/user';
import type { Stored } from '../src/records/stored';
import { environment } from '../src/environments/environment';
import { DAY } from '../src/rules/duration';

const YEARS = 5 * 365 * DAY;
/** Older orders and bookings are in the archive. */
const OPEN = 7 * DAY;

/**
 * Five good years of the demo business, in the folder of a backend that has stopped. 10,000 customers come with 30,000 orders, as many
 * bookings, 3,000 subscriptions and what the jobs of older versions noted of each: 640,000 documents.
 */
export async function growBusiness(data: string, customers: number): Promise<void> {
  const disk = openDisk(join(data, 'documents'));
  const own = records(openDocuments(environment.firebaseConfig.projectId, disk));
  const now = Date.now();
  const billings = records(openDocuments('payments', disk));
  const first = <T extends Stored>(path: string) => own.readList<T>(path, { limit: 1 })[0];
  const order = first<Order>(ORDERS_ARCHIVE);
  const booking = first<Booking>(BOOKINGS_ARCHIVE);
  const form = first<FormSubmission>(FORM_SUBMISSION_ARCHIVE);
  const picture = first(MEDIA.path);
  const [subscription] = own.readList<Subscription>(SUBSCRIPTIONS, { where: [['status', '==', 'active']] });
  const payment = first<Stored & { date: Date }>(SUBSCRIPTION_PAYMENTS);
  const member = own.read<UserRecord>(userPath(subscription.uid))!;
  const groups = own.readList(membershipsPath(subscription.uid));
  const billing = billings.read(`subscriptions/${subscription.subscriptionId}`)!;

  const addCustomer = async (number: number): Promise<void> => {
    const uid = `grown-${number}`;
    if (number % 10 < 3) await billings.replace(`subscriptions/${uid}`, { ...billing, id: uid });
    await own.batch((batch) => {
      const email = `${uid}@example.com`;
      const known = { uid, email, firstName: `customer ${number % 100}`, lastName: `number ${number}` };
      const ago = (part: number) => new Date(now - ((number / customers + part) % 1) * YEARS);
      batch.replace(userPath(uid), { ...member, ...known, id: uid, signedUp: ago(0), lastPurchase: ago(0) });
      for (const group of groups) batch.replace(`${membershipsPath(uid)}/${group.id}`, group);
      batch.replace(`${customerFormsPath(uid)}/${uid}`, { ...form, uid, email, id: uid, submissionTime: ago(0) });
      batch.replace(`${FORM_SUBMISSION_ARCHIVE}/${uid}`, { ...form, uid, email, id: uid, submissionTime: ago(0) });
      batch.replace(`jobMarks/newCustomers_${uid}`, {});
      if (number % 5 === 0) batch.replace(`${MEDIA.path}/${uid}`, { ...picture, id: uid, title: `picture ${number}`, uploadDate: ago(0) });

      for (const part of [0, 1 / 3, 2 / 3]) {
        const id = `${uid}-${Math.round(part * 3)}`;
        const time = ago(part);
        const open = now - +time < OPEN;
        const sold = { ...order, ...known, id, time, paidAt: time };
        const booked = { ...booking, ...known, id, sentAt: time, paidAt: time, startTime: time, endTime: new Date(+time + DAY / 24) };
        batch.replace(`${customerOrdersPath(uid)}/${id}`, sold);
        batch.replace(`${open ? ORDERS : ORDERS_ARCHIVE}/${id}`, sold);
        batch.replace(`${customerBookingsPath(uid)}/${id}`, booked);
        batch.replace(`${open ? BOOKINGS : BOOKINGS_ARCHIVE}/${id}`, booked);
        for (const record of [`${ORDERS}_${id}`, `${BOOKINGS}_${id}`]) {
          batch.replace(`webhookSeen/${record}`, { status: 'ready' });
          for (const key of ['staff', 'ready', 'reminder']) batch.replace(`jobMarks/${record}_${key}`, {});
          for (const key of ['first', 'second'])
            batch.replace(`${userPath(uid)}/notices/${record}_${key}`, { title: 'Thank you', body: 'See you soon.', at: time });
        }
      }

      if (number % 10 > 2) return;
      const subscribed = { ...subscription, ...known, id: uid, subscriptionId: uid, created: ago(0) };
      for (const path of subscriptionCopies(uid, uid)) batch.replace(path, subscribed);
      batch.replace(`jobMarks/newSubscriptions_${uid}`, {});
      for (let month = 0; month < 12; month++) {
        const id = `${uid}-${month}`;
        const date = new Date(now - month * 30 * DAY);
        batch.replace(`${SUBSCRIPTION_PAYMENTS}/${id}`, { ...payment, id, date, subscription: subscribed });
      }
    });
  };

  // Those that are written at a time share the way to the disk.
  for (let number = 0; number < customers; number += 100)
    await Promise.all(Array.from({ length: Math.min(100, customers - number) }, (_, place) => addCustomer(number + place)));
  await disk.close();
}

import type { Accounts, Context } from '../context';
import { type Disk, openDocuments } from '../firestore/documents';
import { records } from '../firestore/records';
import { openOutbox } from '../outbox';
import { openStandIn, type StandIn } from '../payments/stand-in';
import { MovableClock } from './clock';

export const time = new Date('2027-03-01T09:00:00Z');

/** A business with one account and a clock that the test moves. */
export function business(disk?: Disk) {
  const own = records(openDocuments('test', disk));
  const clock = new MovableClock();
  const accounts: Pick<Accounts, 'all' | 'onCreated' | 'onPasswordChosen' | 'remove'> = {
    all: () => [{ uid: 'anna', email: 'anna@example.com', displayName: 'Anna van Dam', created: time }],
    onCreated: () => {},
    onPasswordChosen: () => {},
    remove: async () => {},
  };
  const payments = openStandIn(records(openDocuments('payments', disk)), clock);
  return { own, clock, accounts, payments, outbox: openOutbox(own, clock) } as unknown as Context & {
    clock: MovableClock;
    payments: StandIn;
  };
}

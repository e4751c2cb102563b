import { BOOKABLE, type Bookable, readBookable } from '../../src/records/bookable';
import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../../src/records/booking';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { byStart, newClasses } from '../../src/rules/class-dates';
import { DAY } from '../../src/rules/duration';
import type { Context } from '../context';
import type { Job } from './job';

/** Past classes of a rule are kept for eight weeks: every customer who looks at the bookables reads them. Bookings have their own copy. */
const KEPT = 8 * 7 * DAY;

/** Adds the classes that weekly rules have come to make. Without new ones nothing is written, since each write reaches open editors. */
export async function refreshClasses({ own, clock }: Context): Promise<number> {
  const locations = own.readList<LocationRecord>(LOCATION.path);
  let updated = 0;
  for (const stored of own.readList<Bookable>(BOOKABLE.path, { where: [['type', '==', 'recurring']] })) {
    const { id, availableAt, recurranceConfigs: rules, recurringOptions } = readBookable(stored);
    const zones = [...locations.filter(({ id }) => id === availableAt), ...locations].map(({ openingHoursTz }) => openingHoursTz);
    const items = newClasses(rules, recurringOptions.bookableItems, zones, clock.now(), () => own.newId());
    if (!items.length) continue;
    const kept = recurringOptions.bookableItems.filter(({ configId, endTime }) => !configId || !endTime || +endTime > +clock.now() - KEPT);
    await own.update(`${BOOKABLE.path}/${id}`, {
      'recurringOptions.bookableItems': byStart([...kept, ...items]),
    });
    updated++;
  }
  return updated;
}

/** Older apps have stored every class of the bookable with each booking: after years these are most of the database. */
export const dropOtherClasses: Job = {
  follows: [`${BOOKINGS}/{id}`, `${BOOKINGS_ARCHIVE}/{id}`, `${customerBookingsPath('{uid}')}/{id}`],
  async settle(_, { own }, path) {
    const classes = own.read<Partial<Booking>>(path)?.bookable?.recurringOptions?.bookableItems;
    if (classes?.length) await own.update(path, { 'bookable.recurringOptions.bookableItems': [] });
  },
};

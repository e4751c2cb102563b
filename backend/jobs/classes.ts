import { BOOKABLE, type Bookable, readBookable } from '../../src/records/bookable';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { byStart, newClasses } from '../../src/rules/class-dates';
import type { Context } from '../context';

/** Adds the classes that weekly rules have come to make. Without new ones nothing is written, since each write reaches open editors. */
export async function refreshClasses({ own, clock }: Context): Promise<number> {
  const locations = own.readList<LocationRecord>(LOCATION.path);
  let updated = 0;
  for (const stored of own.readList<Bookable>(BOOKABLE.path, { where: [['type', '==', 'recurring']] })) {
    const { id, availableAt, recurranceConfigs: rules, recurringOptions } = readBookable(stored);
    const zones = [...locations.filter(({ id }) => id === availableAt), ...locations].map(({ openingHoursTz }) => openingHoursTz);
    const items = newClasses(rules, recurringOptions.bookableItems, zones, clock.now(), () => own.newId());
    if (!items.length) continue;
    await own.update(`${BOOKABLE.path}/${id}`, {
      'recurringOptions.bookableItems': byStart([...recurringOptions.bookableItems, ...items]),
    });
    updated++;
  }
  return updated;
}

import { BOOKINGS } from '../../src/records/booking';
import { FEEDBACK } from '../../src/records/feedback';
import { FORM_SUBMISSIONS } from '../../src/records/form-submission';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { ORDERS } from '../../src/records/order';
import { SUBSCRIPTIONS } from '../../src/records/subscription';
import { SUBSCRIPTION_PAYMENTS } from '../../src/records/subscription-payment';
import { servingLocation } from '../../src/rules/locations';
import { updateIfThere } from '../firestore/records';
import { together } from '../turns';
import type { Job } from './job';

/** Each location's staff see only what is theirs. */
const DESKS = [ORDERS, BOOKINGS, SUBSCRIPTIONS, SUBSCRIPTION_PAYMENTS, FORM_SUBMISSIONS, FEEDBACK];

/**
 * What stands on the desks of a location that is deleted stands on another one's from then on: its subscribers go on paying. So does what still
 * comes for it, from whoever was just ordering there or had no connection.
 */
export const moveDesks: Job = {
  follows: [`${LOCATION.path}/{location}`, ...DESKS.map((desk) => `${desk}/{id}`)],
  async settle({ location }, { own }, path) {
    const from = location ?? own.read<{ location: string | null }>(path)?.location;
    const to = servingLocation(own.readList<LocationRecord>(LOCATION.path), from);
    if (!from || to === from) return;
    if (!location) return updateIfThere(own, path, { location: to });
    const left = DESKS.flatMap((desk) => own.ids(desk, { where: [['location', '==', from]] }).map((id) => `${desk}/${id}`));
    await together(left, (record) => updateIfThere(own, record, { location: to }));
  },
};

import { FEEDBACK } from '../../src/records/feedback';
import { FORM_SUBMISSIONS } from '../../src/records/form-submission';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { SUBSCRIPTIONS } from '../../src/records/subscription';
import { SUBSCRIPTION_PAYMENTS } from '../../src/records/subscription-payment';
import { servingLocation } from '../../src/rules/locations';
import type { Job } from './job';

/** Each location's staff see only what is theirs. */
const DESKS = [SUBSCRIPTIONS, SUBSCRIPTION_PAYMENTS, FORM_SUBMISSIONS, FEEDBACK];

/** What stands on the desks of a location that is deleted stands on another one's from then on: its subscribers go on paying. */
export const moveDesks: Job = {
  follows: [`${LOCATION.path}/{location}`],
  async settle({ location: told }, { own }) {
    const location = servingLocation(own.readList<LocationRecord>(LOCATION.path), told);
    if (location === told) return;
    for (const desk of DESKS)
      for (const id of own.ids(desk, { where: [['location', '==', told]] })) await own.update(`${desk}/${id}`, { location });
  },
};

/*
 * Stores the two studios, then a staff display for each, the default opening hours and the feature
 * switches. The later records take their ids and hours from the same LOCATIONS, so a studio added
 * there gets its display too.
 */
import { FEATURES, FEATURES_PATH, type FeatureSwitches } from '../../src/records/features';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { blankSplits, DEFAULT_OPENING_HOURS, WEEKDAYS } from '../../src/records/opening-hours';
import { blankStaffDisplay, staffDisplayPath } from '../../src/records/staff-display';
import { add, type Seed } from './seed';

const week = (weekdays: [string, string], weekend: [string, string]) =>
  WEEKDAYS.map((day, index) => {
    // Positions 0 and 6 get the weekend hours, which relies on WEEKDAYS having Sunday and Saturday
    // at its ends. Brunswick opens from 08:00 to 18:00 on those two and from 06:00 to 21:00 on the
    // others.
    const [open, close] = index === 0 || index === 6 ? weekend : weekdays;
    return { day, open, close };
  });

const LOCATIONS: Record<string, Partial<LocationRecord>> = {
  brunswick: {
    name: 'Quellon Brunswick',
    lat: -37.7702,
    lng: 144.9601,
    address: { streetAddress: '418 Sydney Road', city: 'Brunswick', state: 'VIC', postcode: 3056, country: 'Australia' },
    default: true,
    openingHours: week(['06:00', '21:00'], ['08:00', '18:00']),
    openingHoursSplits: blankSplits(),
  },
  richmond: {
    name: 'Quellon Richmond',
    lat: -37.8263,
    lng: 144.9985,
    address: { streetAddress: '152 Swan Street', city: 'Richmond', state: 'VIC', postcode: 3121, country: 'Australia' },
    openingHours: week(['07:00', '20:00'], ['12:00', '12:00']),
    openingHoursSplits: WEEKDAYS.map((day) => (day === 'friday' ? { start: '13:0', end: '14:30' } : null)),
  },
};

export const seedLocations: Seed = async ({ own }) => {
  const zone = { openingHoursTz: 'Australia/Melbourne' };
  // zone is spread first, so a studio that named its own time zone would keep it.
  await add(own, LOCATION, Object.fromEntries(Object.entries(LOCATIONS).map(([id, location]) => [id, { ...zone, ...location }])));
  await own.batch((batch) => {
    for (const id of Object.keys(LOCATIONS)) batch.replace(staffDisplayPath(id), { ...blankStaffDisplay(), id });
    // Repeats the hours of the studio marked as default, without its time zone or splits.
    batch.replace(DEFAULT_OPENING_HOURS.path, { openingHours: LOCATIONS['brunswick'].openingHours });
    // Switches on whatever FEATURES lists, so a feature added there is on in the demo as well.
    batch.replace(FEATURES_PATH, Object.fromEntries(FEATURES.map((feature) => [feature, true])) satisfies FeatureSwitches);
  });
};

import type { RecordKind } from './kind';
import type { OpeningHoursDay, OpeningHoursSplit } from './opening-hours';
import type { Stored } from './stored';

export const CURRENCIES = ['aud', 'usd', 'eur', 'cad', 'gbp', 'nzd'] as const;

/** When the nearest location becomes the user's by itself. */
export const AUTO_SET_MODES = [
  { value: 'never', label: 'Never' },
  { value: 'ifGeolocateAndClosest', label: 'If Closest' },
  { value: 'ifGeolocateAndOnlyLocationWithinXKms', label: 'Closest and Only Location Within X Kms' },
] as const;
export type LocationAutoSetMode = (typeof AUTO_SET_MODES)[number]['value'];

/** When customers may choose a location themselves. */
export const MANUAL_SELECT_MODES = [
  { value: 'always', label: 'Always' },
  { value: 'never', label: 'Never' },
  { value: 'geolocateUnavailable', label: 'Geolocate Unavailable' },
  { value: 'geolocateAndWithinXKms', label: 'Geolocate And Within X Kms' },
] as const;
export type LocationManualSelectMode = (typeof MANUAL_SELECT_MODES)[number]['value'];

export interface LocationAddress {
  streetAddress: string;
  city: string;
  state: string;
  /** A number, or text where a number would lose something. */
  postcode: number | string;
  country: string;
}

export interface LocationRecord extends Stored {
  /** A point with a 0 counts as not set. */
  lat: number;
  lng: number;
  address: LocationAddress;
  name: string;
  /** Whole kilometres from this device; never stored. */
  distance: number | null;
  default: boolean;
  /** Per cent. */
  taxRate: number;
  taxName: string;
  currency: string;
  index: number;
  /** Customers can only check out while the location is open. */
  applyOpeningHours: boolean;
  /** Seven days each, Sunday first. */
  openingHours: OpeningHoursDay[] | null;
  openingHoursSplits: (OpeningHoursSplit | null)[] | null;
  openingHoursTz: string;
  manualSelect: LocationManualSelectMode;
  allowManualSelectOnlyWithinXKms: number;
  autoSet: LocationAutoSetMode;
  autoSetIfOnlyWithinXKms: number;
}

export const LOCATION: RecordKind<LocationRecord> = {
  path: 'location/location/locations',
  noun: 'location',
  title: 'name',
  list: 'location/manager',
  editor: 'location/manager',
  help: 'locations',
  blank: () => ({
    id: null,
    lat: 0,
    lng: 0,
    address: { streetAddress: '', city: '', state: '', postcode: 0, country: 'Australia' },
    name: '',
    distance: null,
    default: false,
    taxRate: 10,
    taxName: 'GST',
    currency: 'aud',
    index: 100,
    applyOpeningHours: false,
    openingHours: null,
    openingHoursSplits: null,
    openingHoursTz: Intl.DateTimeFormat().resolvedOptions().timeZone,
    manualSelect: 'always',
    allowManualSelectOnlyWithinXKms: 0,
    autoSet: 'never',
    autoSetIfOnlyWithinXKms: 0,
  }),
};

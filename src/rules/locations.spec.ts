import { LOCATION, type LocationRecord } from '../records/location';
import { addressLine, automaticLocation, byDistance, kilometres, mayChoose, postcode, servingLocation, zoneOf } from './locations';
import { deviceZone } from './time';

const here = { lat: -37.8, lng: 144.9 };
const at = (id: string, km: number, differs: Partial<LocationRecord> = {}): LocationRecord => ({
  ...LOCATION.blank(),
  id,
  lat: here.lat + km / 111.195,
  lng: here.lng,
  ...differs,
});

describe('locations', () => {
  it('measures over the ground', () => {
    expect(kilometres({ lat: -37.8136, lng: 144.9631 }, { lat: -33.8688, lng: 151.2093 })).toBeCloseTo(713.4, 0);
    expect(kilometres({ lat: 0, lng: 0 }, { lat: 0, lng: 180 })).toBeCloseTo(20015, 0);
  });

  it('orders by whole kilometres and keeps the order of equal ones', () => {
    const near = (position: typeof here | null) =>
      byDistance([at('far', 40), at('a', 2.9), at('b', 2.1), at('same', 0)], position).map((it) => [it.id, it.distance]);
    expect(near(here)).toEqual([
      ['same', 0],
      ['a', 3],
      ['b', 3],
      ['far', 40],
    ]);
    expect(near(null)).toEqual([
      ['far', null],
      ['a', null],
      ['b', null],
      ['same', null],
    ]);
  });

  const closest = { autoSet: 'ifGeolocateAndClosest' } as const;
  const only = (kms: number) => ({ autoSet: 'ifGeolocateAndOnlyLocationWithinXKms', autoSetIfOnlyWithinXKms: kms }) as const;
  it.each([
    ['the nearest wants it', [at('a', 2.5, closest), at('b', 3.5)], 'a'],
    ['only a farther one wants it', [at('a', 2.5), at('b', 3.5, closest)], undefined],
    ['there is just one location', [at('a', 2.5, closest)], undefined],
    ['it is alone within the limit', [at('a', 2.5, only(4)), at('b', 3.5)], 'a'],
    ['another is within the limit too', [at('a', 2.5, only(5)), at('b', 3.5)], undefined],
    ['it is not within the limit itself', [at('a', 2.5, only(3)), at('b', 3.5)], undefined],
  ])('chooses a location by itself when %s', (_, locations, id) => {
    expect(automaticLocation(byDistance(locations, here))?.id).toBe(id);
    expect(automaticLocation(byDistance(locations, null))).toBeNull();
  });

  it.each([
    [{ manualSelect: 'always' }, true, true],
    [{ manualSelect: 'never' }, false, false],
    [{ manualSelect: 'geolocateUnavailable' }, false, true],
    [{ manualSelect: 'geolocateAndWithinXKms', allowManualSelectOnlyWithinXKms: 4 }, true, false],
    [{ manualSelect: 'geolocateAndWithinXKms', allowManualSelectOnlyWithinXKms: 3 }, false, false],
    [{ manualSelect: undefined }, false, false],
  ] as [Partial<LocationRecord>, boolean, boolean][])('%o may be chosen with a position: %s, without: %s', (rule, known, unknown) => {
    expect([mayChoose({ ...at('a', 2.5, rule), distance: 3 }, true), mayChoose(at('a', 2.5, rule), false)]).toEqual([known, unknown]);
  });

  it.each([
    ['his own', ['a', 'b'], 'b', 'b'],
    ['the first one without one of his own', ['a', 'b'], null, 'a'],
    ['the first one once his own is deleted', ['a', 'b'], 'gone', 'a'],
    ['his own before the locations are known', [], 'b', 'b'],
    ['none in a business without any', [], undefined, null],
  ])('serves somebody at %s', (_, ids, own, serving) => {
    expect(
      servingLocation(
        ids.map((id) => at(id, 1)),
        own,
      ),
    ).toBe(serving);
  });

  it('gives the zone of the device for a location that is gone', () => {
    const locations = [at('a', 1, { openingHoursTz: 'Pacific/Auckland' })];
    expect([zoneOf(locations, 'a'), zoneOf(locations, 'gone'), zoneOf(locations, null)]).toEqual([
      'Pacific/Auckland',
      deviceZone(),
      deviceZone(),
    ]);
  });

  it('writes an address with its postcode, and without one that was never typed', () => {
    const address = { ...LOCATION.blank().address, streetAddress: '1 High St', city: 'Brunswick' };
    expect([3056, '0800', 0].map((number) => addressLine({ ...address, postcode: number }))).toEqual([
      '1 High St Brunswick 3056 AUSTRALIA',
      '1 High St Brunswick 0800 AUSTRALIA',
      '1 High St Brunswick AUSTRALIA',
    ]);
  });

  it.each([
    ['3000', 3000],
    [3000, 3000],
    ['0800', '0800'],
    ['0', 0],
    [' SW1A 1AA ', 'SW1A 1AA'],
    ['', ''],
    [null, ''],
  ])('stores the postcode %o as %o', (typed, stored) => expect(postcode(typed)).toBe(stored));
});

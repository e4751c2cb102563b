import { TestBed } from '@angular/core/testing';

import { LOCATION, type LocationRecord } from '../../../records/location';
import { userPath } from '../../../records/user';
import { setScene, settled } from '../../testing';
import { FcmService } from '../fcm/fcm.service';
import { LocationService } from './location.service';

const place = (name: string, lng: number, autoSet: LocationRecord['autoSet']) => ({ ...LOCATION.blank(), name, lat: -37.8, lng, autoSet });

afterEach(() => vi.restoreAllMocks());

test('the nearest location becomes the active one by itself once, its push topic follows, and a choice by hand then stays', async () => {
  const coords = { latitude: -37.8, longitude: 145 };
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((found) => found({ coords } as GeolocationPosition));
  const topics: string[] = [];
  const push = {
    subscribeLocationTopic: (id: string) => topics.push(`+${id}`),
    unsubscribeLocationTopic: (id: string) => topics.push(`-${id}`),
  };
  const { database, said } = await setScene(
    {
      [`${LOCATION.path}/a`]: place('Perth', 115.9, 'never'),
      [`${LOCATION.path}/b`]: place('Melbourne', 144.9, 'ifGeolocateAndClosest'),
      [userPath('anna')]: { activeLocation: 'a' },
    },
    { providers: [{ provide: FcmService, useValue: push }] },
  );
  const places = TestBed.inject(LocationService);
  const active = () => Reflect.get(database.read(userPath('anna')) ?? {}, 'activeLocation');
  await vi.waitUntil(() => places.geolocateComplete);
  await settled();
  expect(places.locations.map(({ id }) => id)).toEqual(['b', 'a']);
  expect([active(), ...said]).toEqual(['b', 'Location Set: Melbourne: Your active location has been changed.']);

  await places.changeLocation('anna', 'b', 'a');
  await settled();
  expect(active()).toBe('a');
  expect(topics).toEqual(['-a', '+b', '-b', '+a']);
});

import { TestBed } from '@angular/core/testing';

import { BOOKING_PLACEHOLDERS } from '../../../records/booking-placeholder';
import { BOOKING_TIMES } from '../../../records/booking-time';
import { setScene, settled } from '../../testing';
import { OWN_SOURCE } from '../database/database.service';
import { BookingTimesService } from './booking-times.service';

test('a device whose clock is ahead asks once to clear a blocked time away', async () => {
  const [start, end] = [new Date(2027, 0, 4, 9), new Date(2027, 0, 4, 10)];
  const { database } = await setScene({ [`${BOOKING_PLACEHOLDERS}/over`]: { bookable: 'it', start, end } });
  const commit = vi.spyOn(TestBed.inject(OWN_SOURCE), 'commit').mockRejectedValue(new Error('Refused.'));
  const follow = () =>
    TestBed.inject(BookingTimesService)
      .taken('it', null, new Date(2027, 0, 5))
      .subscribe();
  follow();
  follow(); // as the list does when a refusal brings it anew
  await settled();
  expect(commit).toHaveBeenCalledTimes(1);
  expect(database.read(`${BOOKING_PLACEHOLDERS}/over`)).toBeTruthy();
});

test('a request has its place on the waiting list of its own class, until staff archive it', async () => {
  const yoga = { bookableId: 'it', bookableItemId: 'yoga', status: 'request' };
  const sent: [id: string, minute: number, more?: object][] = [
    ['c', 10],
    ['b', 5],
    ['a', 0],
    ['other class', 1, { bookableItemId: 'spin' }],
    ['comes', 1, { status: 'confirmed' }],
  ];
  await setScene(
    Object.fromEntries(
      sent.map(([id, minute, more]) => [`${BOOKING_TIMES}/${id}`, { ...yoga, sentAt: new Date(2027, 0, 4, 9, minute), ...more }]),
    ),
  );
  const times = TestBed.inject(BookingTimesService);
  const places = ['a', 'b', 'c', 'archived', 'comes'].map((id) => times.waitlistPlace(id));
  expect(await Promise.all(places)).toEqual([1, 2, 3, null, null]);
});

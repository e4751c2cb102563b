import { TestBed } from '@angular/core/testing';

import { BOOKING_PLACEHOLDERS } from '../../../records/booking-placeholder';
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

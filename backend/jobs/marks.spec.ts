import { BOOKABLE } from '../../src/records/bookable';
import { noticesPath } from '../../src/records/notice';
import { blankUser } from '../../src/records/user';
import { HOUR } from '../../src/rules/duration';
import { startJobs } from './jobs';
import { gatherOldMarks } from './old-marks';
import { business, time } from './testing';

const booking = { uid: 'ben_b', bookable: BOOKABLE.blank(), bookableItem: {}, notifyOn: ['confirmed'], status: 'confirmed', sentAt: time };

it('remembers what was done for a record until a month after the record has gone, and keeps notices as long', async () => {
  const context = business();
  const { own, clock } = context;
  await own.replace('users/ben_b', blankUser('ben_b', 'ben@example.com', time));
  const jobs = startJobs(context);
  await own.replace('bookings/kept', booking);
  await own.replace('bookings/archived', booking);
  await jobs.settled();
  const marks = () => own.readList('jobMarks').flatMap(({ id }) => /^bookings%2F(.+)/.exec(id)?.[1] ?? []);
  const left = () => [own.readList(noticesPath('ben_b')).length, marks()];
  expect(left()).toEqual([2, ['archived', 'kept']]);

  await own.remove('bookings/archived');
  await own.update('bookings/kept', { note: 'Late' });
  clock.advance(29 * 24 * 3600_000);
  await jobs.tick();
  expect(left()).toEqual([2, ['archived', 'kept']]);
  clock.advance(2 * 24 * 3600_000);
  await jobs.tick();
  await own.update('bookings/kept', { note: 'Later' });
  await jobs.stop();
  expect(left()).toEqual([0, ['kept']]);
});

it('takes over the marks of an older data folder, so that nobody is told or counted twice', async () => {
  const context = business();
  const { own } = context;
  await own.replace('staffDisplay/north', { newCustomers: 1 });
  await own.replace('users/ben_b', { ...blankUser('ben_b', 'ben@example.com', time), activeLocation: 'north' });
  await own.replace('bookings/1', booking);
  await own.replace('users/ben_b/support/1', { uid: 'ben_b', messageContent: 'Hello', messageType: 'text', sentAt: time });
  const old = ['newCustomers_ben_b', 'bookings_1_confirmed', 'bookings_gone_confirmed', 'newSupportMessages_ben_b_1'];
  for (const name of old) await own.replace(`jobMarks/${name}`, {});
  await own.replace('webhookSeen/bookings_1', { status: 'confirmed' });
  await gatherOldMarks(own);
  await startJobs(context).stop();
  expect(own.read('staffDisplay/north')).toMatchObject({ newCustomers: 1 });
  expect([noticesPath('ben_b'), 'osSupportRequests', 'webhookSeen'].map((path) => own.readList(path))).toEqual([[], [], []]);
  expect(own.read('jobMarks/bookings%2F1')).toMatchObject({ done: { confirmed: true }, told: 'confirmed' });
});

it('begins a start with what is open or was missed, and leaves the rest alone', async () => {
  const context = business();
  const { own, clock } = context;
  await own.replace('users/ben_b', blankUser('ben_b', 'ben@example.com', time));
  const jobs = startJobs(context);
  await own.replace('bookings/over', booking);
  await own.replace('bookings/open', { ...booking, startTime: new Date(+clock.now() + 24 * HOUR) }); // its reminder is still to come
  await jobs.settled();
  await jobs.stop();
  await own.replace('bookings/missed', booking);

  const read = vi.spyOn(own, 'read');
  await startJobs(context).stop();
  const told = new Set(read.mock.calls.map(([path]) => path).filter((path) => path.startsWith('bookings/')));
  expect([...told].sort()).toEqual(['bookings/missed', 'bookings/open']);
});

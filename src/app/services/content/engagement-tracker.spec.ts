import { TestBed } from '@angular/core/testing';

import { type ContentEngagement, engagementPath } from '../../../records/content';
import { SignInService } from '../firebase/sign-in.service';
import { setScene, settled } from '../../testing';
import { type Engaged, engagementTracker } from './engagement-tracker';

beforeEach(() => vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] }));
afterEach(() => vi.useRealTimers());

const stored: ContentEngagement = { id: 'squat', title: 'Old', time: 100, complete: true, ctaClicked: '/a', date: null };
const PATH = `${engagementPath('anna')}/squat`;

async function read(record: ContentEngagement | null, item: Engaged | null, user: string | null = 'anna') {
  const { database } = await setScene(record ? { [PATH]: record } : {}, { user });
  const tracker = TestBed.runInInjectionContext(engagementTracker);
  const visit = async (seconds: number, act = () => {}) => {
    const shown = tracker.follow(() => item);
    await settled();
    vi.advanceTimersByTime(seconds * 1000);
    act();
    shown.unsubscribe();
    await settled();
  };
  return { tracker, visit, found: () => database.read<ContentEngagement>(PATH) };
}

test('seconds are added to what is stored, and what was completed stays so', async () => {
  const { tracker, visit, found } = await read(stored, { id: 'squat', title: 'Squat' });
  await visit(3);
  expect(found()).toMatchObject({ title: 'Squat', time: 103, complete: true, ctaClicked: '/a' });
  await visit(2, () => tracker.clicked('/b'));
  expect([found(), tracker.completed]).toMatchObject([{ time: 105, complete: true, ctaClicked: '/b' }, true]);
});

test('nobody reads in a window that is out of sight', async () => {
  const { visit, found } = await read(stored, { id: 'squat', title: 'Squat' });
  const state = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  await visit(5);
  state.mockRestore();
  await visit(2);
  expect(found()?.time).toBe(102);
});

test('a first visit makes a whole record, a button completes it', async () => {
  const { tracker, visit, found } = await read(null, { id: 'squat', title: 'Squat' });
  await visit(2);
  expect(found()).toEqual({ id: 'squat', title: 'Squat', time: 2, complete: false, ctaClicked: null, date: new Date() });
  await visit(0, () => tracker.complete());
  expect([found(), tracker.completed]).toMatchObject([{ time: 2, complete: true }, true]);
});

test('what somebody has read and finished is not credited to who signs in after him', async () => {
  const { database } = await setScene();
  const [signIn, tracker] = [TestBed.inject(SignInService), TestBed.runInInjectionContext(engagementTracker)];
  const shown = tracker.follow(() => ({ id: 'squat', title: 'Squat' }));
  await settled();
  vi.advanceTimersByTime(9000);
  tracker.complete();
  await signIn.signOut();
  await signIn.signUp('liam@quellon.test', 'secret');
  await settled();
  vi.advanceTimersByTime(2000);
  shown.unsubscribe();
  await settled();
  expect(database.read(`${engagementPath('liam')}/squat`)).toMatchObject({ time: 2, complete: false });
});

test.each([
  ['what is not shown to him', null, 'anna'],
  ['visitors', { id: 'squat', title: 'Squat' }, null],
])('nothing is kept of %s', async (_, item, user) => {
  const { visit, found } = await read(null, item, user);
  await visit(5);
  expect(found()).toBeNull();
});

import { TestBed } from '@angular/core/testing';

import { newInterval, SEQUENCE, type Sequence, type SequenceInterval } from '../../../records/sequence';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import { newRewardRule, REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { membershipsPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { SmartAudioService } from '../smartAudio/smartAudio.service';
import { TimerService } from './timer.service';

const START = new Date('2027-03-01T10:00:00Z');
const at = (seconds: number) => new Date(START.getTime() + seconds * 1000);
const session = (intervals: Partial<SequenceInterval>[], more: Partial<Sequence> = {}): Sequence => ({
  ...SEQUENCE.blank(),
  id: 'hiit',
  name: 'HIIT',
  intervals: intervals.map((interval) => newInterval('', interval)),
  ...more,
});

async function open(stored: Stored = {}, options: Options = {}) {
  const scene = await setScene(stored, options);
  const timer = TestBed.inject(TimerService);
  const audio = TestBed.inject(SmartAudioService);
  const heard: string[] = [];
  vi.spyOn(audio, 'allowSounds').mockImplementation(() => {});
  vi.spyOn(audio, 'play').mockImplementation((key) => !!heard.push(key));
  await settled();
  vi.useFakeTimers({ now: START });
  /** Lets seconds pass as in front of somebody's eyes. */
  const pass = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) await vi.advanceTimersByTimeAsync(1000);
    await settled();
  };
  /** The page is hidden so long: its clock stands still, and strikes once when it comes back. */
  const sleep = async (seconds: number) => {
    vi.setSystemTime(Date.now() + seconds * 1000);
    await pass(1);
  };
  const runs = () => scene.database.readList<SequenceCompletion>(sequenceCompletionsPath('anna'));
  return { ...scene, timer, heard, pass, sleep, runs };
}

afterEach(() => vi.useRealTimers());

test('a run is stored with the time of each interval, and brings its units, group, sounds and message', async () => {
  const rule = newRewardRule({ type: 'earner', earnerAssetType: 'sequence', selectedAssetId: 'hiit', earns: 2 });
  const { timer, pass, runs, database, heard, said, went } = await open({
    [`${REWARD_PROGRAM.path}/points`]: { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: [rule] },
    [`${USER_GROUP.path}/fit`]: { ...USER_GROUP.blank(), id: 'fit', name: 'fit' },
  });
  const intervals = [
    { length: 3, countdownToEnd: 2, countdownSound: 'wood_note' as const },
    { length: 2, sound: 'glass_done' as const, rewardPrograms: ['points'], rewardStamps: 5, onStartRoute: '/rest' },
  ];
  const completionRoute = 'https://quellon.test/film';
  const sequence = session(intervals, {
    addToGroup: 'fit',
    completionSound: 'space_done',
    completionMessage: 'Well done.',
    completionRoute,
  });
  vi.stubGlobal('GestureEvent', {}); // as in Safari, which opens a website only at a tap
  timer.startTimer(sequence);
  timer.startTimer(session([{ length: 99 }], { id: 'other' }));
  await pass(3);
  expect([timer.timerDisplay, timer.currentIntervalIndex, timer.progress, heard]).toEqual(['00:00:03', 0, 1, ['wood_note', 'wood_note']]);
  await pass(5);
  expect([timer.subjectTimer, timer.running, timer.timerDisplay]).toEqual([null, false, '00:00:00']);
  const [run, another] = runs();
  expect([another, run]).toMatchObject([undefined, { sequenceId: 'hiit', start: START, end: at(8) }]);
  expect(run.sequence.intervals.map(({ complete, completeTime }) => [complete, completeTime])).toEqual([
    [true, at(4)],
    [true, at(8)],
  ]);
  expect(sequence.intervals[0].complete).toBe(false);
  expect(database.read(rewardCountsPath('anna'))).toMatchObject({ points: 7 });
  expect(database.read(`${membershipsPath('anna')}/fit`)).toMatchObject({ name: 'fit' });
  expect([heard.slice(2), said, went]).toEqual([['glass_done', 'space_done'], [completionRoute, 'Complete: Well done.'], ['/rest']]);
  vi.unstubAllGlobals();
});

test('a run of 20 minutes ends when it should, also when it spends five of them in the background', async () => {
  const { timer, pass, sleep, runs, heard } = await open();
  const work = { length: 58, sound: 'wood_done' as const, countdownToEnd: 3, countdownSound: 'wood_note' as const };
  // The first interval takes a second more than its length, the others two.
  timer.startTimer(session([{ ...work, length: 59 }, ...Array.from({ length: 19 }, () => work)], { completionSound: 'glass_done' }));
  await pass(602);
  expect([timer.currentIntervalIndex, heard.length]).toEqual([10, 11 + 10 * 3]);
  heard.splice(0);
  await sleep(299);
  expect([timer.currentIntervalIndex, timer.timerDisplay, heard]).toEqual([15, '00:00:01', []]);
  await pass(297);
  expect(runs()).toEqual([]);
  await pass(1);
  expect(runs()).toMatchObject([{ start: START, end: at(1200) }]);
  expect(heard.at(-1)).toBe('glass_done');
});

test('a run that ended in the background is stored with the time of its end, and nobody hears it', async () => {
  const { timer, pass, sleep, runs, heard } = await open();
  timer.startTimer(session([{ length: 9 }, { length: 8 }], { completionSound: 'glass_done' }));
  await pass(2);
  await sleep(3600);
  expect([runs()[0].end, heard, timer.subjectTimer]).toEqual([at(20), [], null]);
});

test('an interval that waits ends at a word; a run that is stopped leaves nothing', async () => {
  const { timer, pass, runs, said, world } = await open();
  timer.startTimer(session([{ type: 'triggered', triggerMessage: 'Ready' }, { length: 60 }]));
  await pass(30);
  expect([timer.currentIntervalIndex, timer.timerDisplay]).toEqual([0, '00:00:30']);
  world.answers = { Options: 'Ready' };
  await timer.timerUtilityActionSheet();
  await pass(1);
  expect([timer.currentIntervalIndex, timer.triggerNext]).toEqual([1, false]);

  world.answers = { Options: 'Stop', 'Are you sure?': 'Continue' };
  await timer.timerUtilityActionSheet();
  expect(timer.running).toBe(true);
  timer.pauseUnpause();
  await timer.timerUtilityActionSheet();
  expect(timer.running).toBe(false);
  world.answers = { 'Are you sure?': 'Stop' };
  await timer.stopTimer();
  await pass(1);
  expect([timer.subjectTimer, timer.running, timer.stop, runs()]).toEqual([null, false, false, []]);
  expect(said.at(-1)).toBe('Stopped: Stopped prior to completion.');
});

test('a message shows as often as it may, and a dialog holds the run', async () => {
  const done = { sequenceId: 'hiit' };
  const path = sequenceCompletionsPath('anna');
  const { timer, pass, said } = await open({ [`${path}/1`]: done, [`${path}/2`]: done, [`${path}/3`]: done });
  const message = (displayMessageOnlyXTimes: number | null, toastMessage: string, displayMessage: 'toast' | 'alert' = 'toast') => ({
    length: 0,
    displayMessage,
    displayMessageOnlyXTimes,
    toastMessage,
  });
  timer.startTimer(
    session([message(3, 'three'), message(5, 'five'), message(0, 'always'), { ...message(null, 'wait', 'alert'), alertTitle: 'Rest' }]),
  );
  await pass(8);
  expect(said).toEqual(['five', 'always', 'Rest: wait']);
});

test('how often one session was completed does not silence the next one', async () => {
  const { timer, pass, said } = await open({}, { answers: { 'Are you sure?': 'Stop' } });
  const greeting = { length: 9, displayMessage: 'toast' as const, displayMessageOnlyXTimes: 1 };
  let answer: (found: never[]) => void = () => {};
  vi.spyOn(TestBed.inject(Database), 'readList').mockReturnValueOnce(new Promise((done) => (answer = done)));
  timer.startTimer(session([{ ...greeting, toastMessage: 'old' }]));
  await timer.stopTimer();
  await pass(1);
  answer(Array(3) as never[]);
  await settled();
  timer.startTimer(session([{ ...greeting, toastMessage: 'new' }], { id: 'yoga' }));
  await pass(1);
  expect(said.at(-1)).toBe('new');
});

test('whoever is not signed in takes the run along; an empty sequence does not begin', async () => {
  const { timer, pass, said } = await open({}, { user: null });
  timer.startTimer(session([]));
  expect([timer.subjectTimer, said]).toEqual([null, ['Error: This sequence has no intervals yet.']]);
  timer.startTimer(session([{ length: null }]));
  await pass(1);
  expect(TestBed.inject(AuthService).unauthSequenceCompletions).toMatchObject([{ sequenceId: 'hiit', end: at(1) }]);
});

test('a run ends with the account that began it', async () => {
  const { timer, pass, said, database, world } = await open();
  world.passwords.set('ben@quellon.test', 'secret');
  timer.startTimer(session([{ length: 5 }]));
  await pass(3);
  await TestBed.inject(SignInService).signIn('ben@quellon.test', 'secret');
  await pass(4);
  expect([timer.subjectTimer, said]).toEqual([null, ['Stopped: Stopped prior to completion.']]);
  for (const uid of ['anna', 'ben']) expect(database.readList(sequenceCompletionsPath(uid))).toEqual([]);
});

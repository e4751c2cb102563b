import { TestBed } from '@angular/core/testing';

import { blankStatus } from '../../../records/checkout-settings';
import { FORM, FORM_SETTINGS, type FormDefinition } from '../../../records/form';
import { SEQUENCE } from '../../../records/sequence';
import { newFormItem } from '../../../records/form-item';
import { customerFormsPath, FORM_SUBMISSIONS, type FormSubmission, newSubmission } from '../../../records/form-submission';
import { LOCATION } from '../../../records/location';
import { REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { blankUser, membershipsPath, userPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { AuthService } from '../auth/auth.service';
import { OWN_SOURCE } from '../database/database.service';
import { TimerService } from '../timer/timer.service';
import { SubmissionStore } from './submission-store.service';
import { SubmissionsService } from './submissions.service';

const ANNA = { ...blankUser('anna', 'anna@quellon.test', new Date(0)), firstName: 'anna', lastName: 'weiss', activeLocation: 'north' };
const MINE = customerFormsPath('anna');

async function open(known: Partial<FormDefinition> = {}, stored: Stored = {}, options: Options = {}) {
  const settings = { formStatus: [{ ...blankStatus(), name: 'new' }], allowSave: true };
  const scene = await setScene(
    { [userPath('anna')]: ANNA, [FORM_SETTINGS.path]: settings, [`${LOCATION.path}/north`]: LOCATION.blank(), ...stored },
    options,
  );
  const form = { ...FORM.blank(), id: 'health', items: [{ ...newFormItem('a'), name: 'Age', value: 41 }], ...known };
  const submission = newSubmission(form, 'health');
  const records = (path: string) => scene.database.readList<FormSubmission>(path);
  return { ...scene, forms: TestBed.inject(SubmissionsService), store: TestBed.inject(SubmissionStore), submission, records };
}

test('a form is stored for both sides under one id, also when it is sent before its customer is known; the next one is new', async () => {
  const groups = { [`${USER_GROUP.path}/checked`]: { ...USER_GROUP.blank(), name: 'checked' } };
  const points = { rewardPrograms: ['points'], rewardStamps: 2, rewardItemMultiplierId: 'a', addToGroupOnComplete: 'checked' };
  const { forms, submission, records, database } = await open(points, {
    ...groups,
    [`${REWARD_PROGRAM.path}/points`]: REWARD_PROGRAM.blank(),
  });
  await database.remove(userPath('anna'));
  await settled();
  expect(TestBed.inject(AuthService).uid).toBeNull();

  const sending = Promise.all([forms.submit(submission), forms.submit(submission)]);
  await settled();
  expect(records(MINE)).toEqual([]);
  await database.replace(userPath('anna'), ANNA);
  expect(await sending).toEqual([true, false]);
  await settled();
  const [desk] = records(FORM_SUBMISSIONS);
  expect(desk).toMatchObject({ uid: 'anna', name: 'anna weiss', location: 'north', status: 'new', submitted: true });
  expect(records(MINE)).toEqual([desk]);
  expect([database.read(rewardCountsPath('anna')), records(membershipsPath('anna')).map(({ id }) => id)]).toMatchObject([
    { points: 82 },
    ['checked'],
  ]);

  await forms.submit(submission);
  expect([records(FORM_SUBMISSIONS).length, records(MINE).length, submission.submitted]).toEqual([2, 2, false]);
});

test('what a visitor sends is kept as it was, and a draft of his is refused', async () => {
  const { forms, submission, records, said } = await open({}, {}, { user: null });
  expect(await forms.submit(submission)).toBe(true);
  submission.form.items[0].value = null;
  expect(TestBed.inject(AuthService).unauthFormSubmissions).toMatchObject([{ submitted: true, form: { items: [{ value: 41 }] } }]);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(await forms.saveDraft(submission)).toBe(false);
  expect([said, records(FORM_SUBMISSIONS)]).toEqual([['Error: You must create an account or login to access this feature.'], []]);
});

test('a refused submission leaves no copy behind and the draft as it was', async () => {
  const { forms, submission, records } = await open({ type: 'submittable' });
  await forms.saveDraft(submission);
  const [draft] = records(MINE);
  submission.id = draft.id;
  const source = TestBed.inject(OWN_SOURCE);
  const commit = vi.spyOn(source, 'commit').mockRejectedValue(new Error('refused'));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect([await forms.submit(submission), submission.id]).toEqual([false, draft.id]);
  commit.mockRestore();
  expect([await forms.submit(submission), submission.id]).toEqual([true, null]);
  expect([records(MINE), records(FORM_SUBMISSIONS)]).toMatchObject([
    [{ id: draft.id, submitted: true }],
    [{ id: draft.id, submitted: true }],
  ]);
});

test('a draft that was sent from another device meanwhile stays as it was sent', async () => {
  const { forms, submission, records, database } = await open({ type: 'submittable' });
  await forms.saveDraft(submission);
  const [{ id }] = records(MINE);
  await database.update(`${MINE}/${id}`, { submitted: true, email: 'sent' });
  submission.id = id;
  await forms.submit(submission);
  expect([records(MINE).length, database.read(`${MINE}/${id}`)]).toMatchObject([2, { email: 'sent' }]);
});

test('the last draft comes back, but not over answers that were typed meanwhile', async () => {
  const draft = (answer: string, day: number): FormSubmission => ({
    ...newSubmission({ ...FORM.blank(), items: [{ ...newFormItem('a'), value: answer }] }, 'health'),
    submissionTime: new Date(2026, 1, day),
  });
  const drafts = { [`${MINE}/old`]: draft('old', 1), [`${MINE}/new`]: draft('new', 2) };
  const { store, submission } = await open({ type: 'static' }, drafts);
  const loading = store.loadDraft(submission);
  submission.form.items[0].value = 42;
  expect([await loading, submission.id, submission.form.items[0].value]).toEqual([false, null, 42]);
  expect([await store.loadDraft(submission), submission.id, submission.form.items[0].value]).toEqual([true, 'new', 'new']);
  submission.form.restrictSubmissionNo = 2;
  expect(await store.limitsReached(submission)).toEqual({ number: true, interval: null });
});

test('a running sequence goes on in place of the route', async () => {
  const { forms, submission, went } = await open({ submissionRoute: 'none' });
  expect(forms.leadOn(submission)).toBe(false);
  submission.form.submissionRoute = null;
  expect(forms.leadOn(submission)).toBe(true);
  const timer = TestBed.inject(TimerService);
  timer.subjectTimer = { ...SEQUENCE.blank(), id: 'hiit' };
  expect(forms.leadOn(submission)).toBe(true);
  await settled();
  expect([went, timer.triggerNext]).toEqual([['/thanks?mode=form&id=health', '/sequences/hiit'], true]);
});

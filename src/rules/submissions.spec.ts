import { blankStatus } from '../records/checkout-settings';
import { FORM, type FormDefinition } from '../records/form';
import { newFormItem } from '../records/form-item';
import { type FormSubmission, newSubmission } from '../records/form-submission';
import {
  emptyAnswers,
  isSubmission,
  limitQuery,
  limitTexts,
  multiplierOf,
  opened,
  reachedLimits,
  routeAfterForm,
  stamped,
  submissionCopies,
  type SubmissionWay,
  withToolRoutes,
} from './submissions';

const form = (more: Partial<FormDefinition> = {}): FormDefinition => ({ ...FORM.blank(), id: 'f', ...more });
const NOW = new Date(2026, 3, 6, 12);

it.each<[way: SubmissionWay, form: Partial<FormDefinition>, draft: string | null, desk: string | null | undefined, own: string | null]>([
  ['submit', { noReview: true }, null, undefined, 'new'],
  ['submit', { noReview: true }, 'draft', undefined, 'draft'],
  ['submit', {}, null, 'new', null],
  ['submit', { autoArchive: true }, null, null, null],
  ['submit', {}, 'draft', 'draft', 'draft'],
  ['draft', {}, null, undefined, 'new'],
  ['staff', { noReview: true }, null, 'new', null],
  ['signup', { noReview: true }, null, undefined, null],
  ['signup', {}, null, null, null],
])('by %s a form %j with the draft %j is stored for the desk as %j and for the customer as %j', (way, known, draft, desk, own) => {
  const id = draft ?? 'new';
  const copies = submissionCopies({ ...newSubmission(form(known), 'f'), uid: 'anna', id: draft }, way, id);
  expect(copies.map(({ path, record }) => [path, record.id])).toEqual([
    ...(desk === undefined ? [] : [[`formSubmissions/${id}`, desk]]),
    [`users/anna/forms/${id}`, own],
  ]);
});

it('opens a copy of a form as it was stored long ago, with a date where one is asked for', () => {
  const stored = {
    id: null,
    name: 'Log',
    items: [{ id: 'a', type: 'date' }, { id: 'b', type: 'date', value: 'typed' }, { id: 'c' }],
  } as never;
  const copy = opened(stored, 'log', NOW);
  expect([copy.id, copy.availableAt, copy.items.map(({ value, configurations }) => [value, configurations])]).toEqual([
    'log',
    [],
    [
      [NOW.toISOString(), []],
      ['typed', []],
      [null, []],
    ],
  ]);
  emptyAnswers(copy.items);
  expect([copy.items.map(({ value }) => value), stored['items'][1]['value']]).toEqual([[null, null, null], 'typed']);
});

it('tells what a screen can draw from what somebody forged', () => {
  const forged = [undefined, null, 'form', {}, { items: 'many' }, { items: [null] }, { items: [{}] }];
  expect(forged.map((form) => isSubmission({ form: form as never }))).toEqual([false, false, false, false, false, false, true]);
});

it('a submission begins at the first step, or at none', () => {
  const blank = newSubmission(form(), 'f');
  const settings = { formStatus: ['new', 'read'].map((name) => ({ ...blankStatus(), name })), allowSave: true };
  expect([settings, null].map((known) => stamped(blank, known, NOW))).toMatchObject([
    { status: 'new', submissionTime: NOW },
    { status: null, submissionTime: NOW },
  ]);
});

it.each<[limits: [number | null, number | null], hoursAgo: number[], reached: 'number' | 'interval' | null]>([
  [[3, null], [1, 2], null],
  [[3, null], [1, 2, 3], 'number'],
  [[1.5, null], [1, 2], 'number'],
  [[3, 7], [1], null],
  [[-1, 1], [2], 'interval'],
  [[0, 1], [24], 'interval'],
  [[null, 1], [24.01], null],
  [[null, 1], [], null],
  [[null, null], [1], null],
])('with the limits %j and records of %j hours ago %s stands in the way', ([restrictSubmissionNo, restrictOnePerDays], ago, reached) => {
  const limited = form({ restrictSubmissionNo, restrictOnePerDays });
  const records = ago.map((hours) => ({ ...newSubmission(limited, 'f'), submissionTime: new Date(NOW.getTime() - hours * 3600_000) }));
  const found = records.slice(0, limitQuery(limited, 'f')?.limit ?? 0);
  expect(reachedLimits(limited, found, NOW)).toEqual({
    number: reached === 'number',
    interval: reached === 'interval' ? records[0] : null,
  });
});

it('says why a form cannot be sent', () => {
  const limited = {
    ...newSubmission(form({ restrictSubmissionNo: 2, restrictOnePerDays: 7 }), 'f'),
    submissionTime: new Date(2026, 3, 4, 12),
  };
  const texts = (number: boolean, interval: FormSubmission | null) => limitTexts(limited, { number, interval }, NOW);
  expect([texts(true, null), texts(false, null)]).toEqual([['You have reached the submission limit for this form of 2 times.'], []]);
  expect(texts(false, limited)[0]).toContain('every 7 days. Your last submission was only 2 days ago. Please wait');
});

it.each([
  ['3.5 sets', 3.5],
  [3, 3],
  [0, 1],
  ['many', 1],
  [null, 1],
])('the answer %j multiplies units by %s', (value, by) => {
  expect(multiplierOf({ items: [{ ...newFormItem('a'), value }], rewardItemMultiplierId: 'a' })).toBe(by);
});

it('leads on from a form, and from a copied tool to the records of the copy', () => {
  const route = (submissionRoute: string | null) => routeAfterForm({ submissionRoute }, 'f');
  expect([route(null), route('none'), route('/home')]).toEqual(['thanks?mode=form&id=f', null, '/home']);
  const routes = (known: Partial<FormDefinition>) => {
    const { submissionRoute, saveRoute } = withToolRoutes(form(known), 'copy', 'f');
    return [submissionRoute, saveRoute];
  };
  expect(routes({ noReview: true })).toEqual(['/myforms/form/copy', '/myforms/form/copy']);
  expect(routes({ noReview: true, submissionRoute: '/myforms/form/f', saveRoute: '/home' })).toEqual(['/myforms/form/copy', '/home']);
  expect([routes({}), routes({ noReview: true, object: true })]).toEqual([
    [null, null],
    [null, null],
  ]);
});

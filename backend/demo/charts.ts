/*
 * Fills the demo with chart links and with the dated records that those charts count. The links
 * are built as the module loads; seedCharts then stores two visitor forms, sets a link on the log
 * form, the mobility sequence and the goals collection, and writes submissions and completions in
 * one batch. Dates count back from the clock in days. The visitor forms have to be stored before
 * the batch, because its entries read them back, and the log form, the mobility sequence and both
 * demo users must be there beforehand.
 */
import { FORM, type FormDefinition } from '../../src/records/form';
import { newFormItem } from '../../src/records/form-item';
import { customerFormsPath, newSubmission } from '../../src/records/form-submission';
import { NOTE_COLLECTION } from '../../src/records/note-collection';
import { SEQUENCE, type Sequence } from '../../src/records/sequence';
import { sequenceCompletionsPath } from '../../src/records/sequence-completion';
import { userPath, type UserRecord } from '../../src/records/user';
import { chartLink, type ChartSettings } from '../../src/rules/chart-link';
import { loggedRun, newCompletion } from '../../src/rules/completions';
import { DAY } from '../../src/rules/duration';
import { customerOf, opened } from '../../src/rules/submissions';
import type { RecordBatch } from '../context';
import { add, type Seed } from './seed';

/**
 * The caller's settings are spread last, so they beat the defaults: MORNINGS gets 27 and 'day',
 * while TRAININGS keeps 80 and 'week'. The default of 80 reaches just past the oldest entries
 * below, which lie about 77 days back for visitors and 79 for trainings.
 */
const link = (dataset: ChartSettings['datasets'], more: Partial<ChartSettings>): string =>
  chartLink({
    heading: null,
    subheading: null,
    message: null,
    goal: null,
    chip: false,
    type: 'bar',
    timeframe: 80,
    interval: 'week',
    datasets: dataset,
    ...more,
  });

/** The visitors of two classes, counted by the manager: the new one has found its people, and the old one has kept its own. */
export const NEW_CLASS = `${link(
  [
    { kind: 'form', id: 'sunrise' },
    { kind: 'form', id: 'evening' },
  ],
  {
    subheading: 'Tuesdays, 6 am',
    heading: 'Does the sunrise class work?',
    message: 'Visitors a week since we began. It pays for itself with eight.',
    goal: 8,
    type: 'line',
  },
)}&uid=demo-manager`;

export const TRAININGS = link([{ kind: 'form', id: 'log' }], {
  heading: 'How often you trained',
  message: 'Two trainings a week are what your coach and you agreed on.',
  goal: 2,
});

const MORNINGS = link([{ kind: 'sequence', id: 'mobility' }], {
  heading: 'Your mornings',
  message: 'Every day on which you were on the mat before the coffee.',
  goal: 1,
  chip: true,
  timeframe: 27,
  interval: 'day',
});

const GOALS = link([{ kind: 'note', id: 'goals' }], {
  heading: 'Goals that you have reached',
  message: 'By month, for half a year.',
  timeframe: 180,
  interval: 'month',
});

/** Visitors by week, the oldest week first. */
const VISITORS: Record<string, { name: string; weeks: number[] }> = {
  sunrise: { name: 'Sunrise class', weeks: [2, 3, 3, 5, 4, 7, 8, 8, 10, 11, 12, 12] },
  evening: { name: 'Evening class', weeks: [9, 8, 9, 9, 7, 8, 9, 8, 7, 9, 8, 9] },
};

/** Days on which the customer trained, and why there are none in the seventh and eighth week: an ankle. The latest ones are in his log. */
const TRAINED = [12, 15, 17, 19, 23, 26, 30, 34, 37, 58, 60, 62, 65, 67, 72, 75, 79];
/**
 * Days ago again, the oldest still within the 27 that MORNINGS covers.
 */
const STRETCHED = [5, 6, 7, 8, 9, 11, 12, 14, 15, 18, 19, 22, 25];

/** Counts that tell a story, and the links that draw them. */
export const seedCharts: Seed = async ({ own, clock }) => {
  const ago = (days: number) => new Date(clock.now().getTime() - days * DAY);
  // Counted before the new forms are added, so that they line up behind those already there: with
  // four in the list, they get 4 and 5.
  const index = own.readList(FORM.path).length;
  const counter = (name: string, place: number): Partial<FormDefinition> => ({
    index: index + place,
    name,
    description: 'Send it once for every visitor.',
    collection: 'studio',
    icon: 'hand',
    noReview: true,
    requiredGroups: ['staff'],
    items: [{ ...newFormItem('first'), type: 'toggle', name: 'Here for the first time', value: false }],
  });
  const counters = Object.entries(VISITORS).map(([id, { name }], place) => [
    id,
    { ...counter(name, place), submissionRoute: `/forms/${id}` },
  ]);
  await add(own, FORM, Object.fromEntries(counters) as Record<string, Partial<FormDefinition>>);
  await own.update(`${FORM.path}/log`, { analysisUrls: [TRAININGS] });
  await own.update(`${SEQUENCE.path}/mobility`, { analysisUrls: [MORNINGS] });
  await own.update(`${NOTE_COLLECTION.path}/goals`, { analysisUrls: [GOALS] });

  const entry = (batch: RecordBatch, uid: string, formId: string, key: string, time: Date) => {
    const form = opened(own.read<FormDefinition>(`${FORM.path}/${formId}`) as FormDefinition, formId, time);
    const user = own.read<UserRecord>(userPath(uid)) as UserRecord;
    // The order of the spreads matters: the user's details go over the new submission, and the id,
    // time and submitted flag set here go over both. The id is also the last part of the path, so
    // seeding again overwrites an entry instead of adding a second one.
    const submission = { ...newSubmission(form, formId), ...customerOf(user), id: key, submissionTime: time, submitted: true };
    batch.replace(`${customerFormsPath(uid)}/${key}`, submission);
  };
  await own.batch((batch) => {
    for (const [formId, { weeks }] of Object.entries(VISITORS))
      weeks.forEach((visitors, week) => {
        // With twelve weeks, week 0 lies 7 * 11 = 77 days back and week 11 lies 0 days back. Each
        // further visitor moves a hundredth of a day, about 14 minutes, into the past, so no two
        // of a week share a time.
        for (let visitor = 0; visitor < visitors; visitor++)
          entry(batch, 'demo-manager', formId, `${formId}-${week}-${visitor}`, ago(7 * (weeks.length - 1 - week) + visitor / 100));
      });
    for (const days of TRAINED) entry(batch, 'demo-customer', 'log', `trained-${days}`, ago(days));
    const sequence = own.read<Sequence>(`${SEQUENCE.path}/mobility`) as Sequence;
    for (const days of STRETCHED) {
      const id = `stretched-${days}`;
      // The id follows the spread, so that the stored record carries the same id as its path.
      batch.replace(`${sequenceCompletionsPath('demo-customer')}/${id}`, {
        ...loggedRun(newCompletion(sequence, ago(days), ago(days)), ago(days), 10),
        id,
      });
    }
  });
};

/*
 * Fills in the demo's forms for several customers and stores the results as submissions in
 * different states. FILLED describes who answered what and when, with the training log appended
 * from its shorter table. For each entry, seedSubmissions reads the user and the form from the
 * store, writes the answers into the opened form, and derives the records to store from that.
 * Users and forms therefore have to be seeded first. Everything goes into one batch.
 */
import { FORM, type FormDefinition } from '../../src/records/form';
import type { Answer, FormItem } from '../../src/records/form-item';
import { FORM_SUBMISSION_ARCHIVE, newSubmission } from '../../src/records/form-submission';
import { userPath, type UserRecord } from '../../src/records/user';
import { DAY } from '../../src/rules/duration';
import { customerOf, opened, submissionCopies } from '../../src/rules/submissions';
import type { Seed } from './seed';

interface Filled {
  /**
   * The id under which the form definition is stored.
   */
  form: string;
  /**
   * The user's id without its 'demo-' prefix, which is added when the user is read.
   */
  who: string;
  daysAgo: number;
  /**
   * Counts as 'received' when absent. 'archived' decides where the submission is stored and is not
   * itself saved as a status.
   */
  status?: 'received' | 'in review' | 'answered' | 'archived';
  /**
   * Keyed by the id of the form item that each answer belongs to.
   */
  answers: Record<string, Answer>;
}

/**
 * Spread first in the answers, so that a later key can correct it: injury: 'Yes' after it wins
 * over the 'No' here.
 */
const HEALTHY = { injury: 'No', doctor: 'No', baby: 'No' };

/** The log is the customer's own: nobody reviews it. */
const LOG: [daysAgo: number, kind: string, minutes: number, effort: number, note: string][] = [
  [1, 'Strength', 50, 7, 'Squats with 12 kg, three rounds of eight. Ankle felt fine.'],
  [4, 'Yoga', 60, 3, 'Fell asleep at the end. Again.'],
  [6, 'Running', 35, 6, 'First run since May. Slow, but all the way to the bridge.'],
  [9, 'Strength', 45, 8, 'Push-ups: 8, 8, 6. The last two were on the chair.'],
];

/**
 * The position in this list becomes the submission id. The eight entries written out take demo-0
 * to demo-7 and the log follows with demo-8 to demo-11, so an entry added before the log shifts
 * the log's ids.
 */
const FILLED: Filled[] = [
  {
    form: 'health',
    who: 'customer',
    daysAgo: 0.2,
    answers: {
      ...HEALTHY,
      active: 'Sport once a week',
      injury: 'Yes',
      injured: 'Left ankle, twisted on a run along the creek in May. Fine on the flat, hurts a little when I jump.',
      goals: ['Strength', 'A strong back'],
      sleep: 7,
    },
  },
  {
    form: 'health',
    who: 'ruby',
    daysAgo: 0.6,
    answers: {
      ...HEALTHY,
      active: 'Walks and stairs',
      baby: 'Pregnant',
      due: 'End of May',
      goals: ['A strong back', 'Something I will tell you in person'],
      sleep: 5,
    },
  },
  {
    form: 'broken',
    who: 'isla',
    daysAgo: 0.9,
    answers: { where: 'Brunswick', what: 'Shower on the left', more: 'Cold water only. Good for my character, not so good for Mondays.' },
  },
  {
    form: 'broken',
    who: 'customer',
    daysAgo: 1.1,
    status: 'in review',
    answers: { where: 'Brunswick', what: 'Rower number two', more: 'The screen stays dark after the first minute. Rowing still works.' },
  },
  {
    form: 'health',
    who: 'oscar',
    daysAgo: 1.6,
    status: 'in review',
    answers: {
      ...HEALTHY,
      active: 'Sport several times a week',
      injury: 'Yes',
      injured: 'Collarbone, broken on the bike in March. It has healed, but lifting my arm over my head still pulls.',
      goals: ['Mobility', 'Stamina'],
      sleep: 8,
    },
  },
  {
    form: 'health',
    who: 'ava',
    daysAgo: 3.4,
    status: 'answered',
    answers: {
      ...HEALTHY,
      active: 'Hardly at all',
      doctor: 'Yes',
      advice: 'High blood pressure, with tablets since last year. Sport is fine, holding my breath under a heavy weight is not.',
      goals: ['Stamina', 'Sleeping well'],
      sleep: 4,
    },
  },
  {
    form: 'broken',
    who: 'tom',
    daysAgo: 18,
    status: 'archived',
    answers: { where: 'Brunswick', what: 'Music in the small room', more: 'The same song since Thursday. We know all the words now.' },
  },
  {
    form: 'broken',
    who: 'customer',
    daysAgo: 31,
    status: 'archived',
    answers: { where: 'Brunswick', what: 'Hook in locker 14', more: 'It came off in my hand. I have left it at the desk.' },
  },
  ...LOG.map(([daysAgo, kind, minutes, effort, note]) => ({
    form: 'log',
    who: 'customer',
    daysAgo,
    answers: { kind, minutes, effort, note },
  })),
];

/** What customers have sent so far, at every step of the desk and in the archive. */
export const seedSubmissions: Seed = async ({ own, clock }) => {
  await own.batch((batch) => {
    FILLED.forEach(({ form: formId, who, daysAgo, status = 'received', answers }, index) => {
      const time = new Date(clock.now().getTime() - daysAgo * DAY);
      // Cast without a check: a name in FILLED needs a stored user, and a form id needs a stored
      // form.
      const user = own.read<UserRecord>(userPath(`demo-${who}`)) as UserRecord;
      const form = opened(own.read<FormDefinition>(`${FORM.path}/${formId}`) as FormDefinition, formId, time);
      // An answer counts even if it is false or 0, because ?? passes over null and undefined
      // alone. Without one, a toggle is taken as switched on, and other items keep the value they
      // have in the form.
      const answer = ({ id, type, value }: FormItem): Answer => answers[id ?? ''] ?? (type === 'toggle' ? true : value);
      // Done before newSubmission, so that it receives the form with its answers already in place.
      for (const item of form.items) item.value = answer(item);
      // The order of the spreads matters: the customer's details and the fields below them replace
      // what a new submission starts with. An archived submission is saved as 'answered'.
      const submission = {
        ...newSubmission(form, formId),
        ...customerOf(user),
        location: user.activeLocation,
        submissionTime: time,
        status: status === 'archived' ? 'answered' : status,
        submitted: true,
      };
      const id = `demo-${index}`;
      const copies = submissionCopies(submission, 'submit', id);
      // An archived submission leaves out the first copy and goes to the archive under the same id
      // instead; the remaining copies are written as for the others. This relies on the order in
      // which submissionCopies returns them.
      for (const { path, record } of status === 'archived' ? copies.slice(1) : copies) batch.replace(path, record);
      if (status === 'archived') batch.replace(`${FORM_SUBMISSION_ARCHIVE}/${id}`, { ...submission, id });
    });
  });
};

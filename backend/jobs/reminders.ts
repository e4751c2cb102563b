import type { Channels } from '../../src/records/channels';
import { type CustomerNote, customerNotesPath, type NoteWriter } from '../../src/records/customer-note';
import { isBlock } from '../../src/records/kind';
import { NOTE_COLLECTION, type NoteCollection } from '../../src/records/note-collection';
import { type Reminder, remindersPath } from '../../src/records/reminder';
import type { Query } from '../../src/records/stored';
import { isRoute } from '../../src/rules/links';
import { same } from '../../src/rules/same';
import { nextRun } from '../../src/rules/schedule';
import { textIn } from '../../src/rules/untrusted';
import type { Context, RecordBatch, Records } from '../context';
import { settleDue, settleRuns } from './due';
import type { Job } from './job';
import { addMessage } from './notify';

/** Reminders and recurring notes of customers. They go to whose they are, whoever their fields name. */
export const sendReminders: Job = {
  follows: [`${remindersPath('{uid}')}/{id}`],
  async settle({ uid, id }, context) {
    const { own, clock } = context;
    const path = `${remindersPath(uid)}/${id}`;
    const reminder = own.read<Reminder>(path);
    if (!reminder || reminder.archived) return null;
    const { type, time, runOccurances: limit, ranOccurances } = reminder;
    const run = (batch: RecordBatch, ranOccurances: number) => {
      remind(batch, context, uid, reminder);
      batch.update(path, { ranOccurances });
    };
    const next =
      type === 'recurring'
        ? await settleRuns(own, path, { next: (after) => nextRun(reminder, after), limit, work: run }, clock.now())
        : time && (await settleDue(own, path, [{ key: `${+time}`, at: time, work: (batch) => run(batch, 1) }], clock.now()));
    if (!next && ranOccurances) await own.update(path, { archived: true }); // told of its last run, it leaves the list of those to come
    return next;
  },
};

/** Customers choose what their reminders say, and the number that stands with them: more mails and texts would be somebody else's nuisance. */
const WRITTEN_A_DAY = 10;

/** Beyond that a push message does. */
function channelsOf(batch: RecordBatch, { own, clock }: Context, uid: string, wanted: Channels): Channels {
  if (!wanted.email && !wanted.sms) return wanted;
  const path = `remindersWritten/${uid}`;
  const day = clock.now().toISOString().slice(0, 10);
  const before = own.read<{ id: string; day: string; times: number }>(path);
  const times = before?.day === day ? before.times : 0;
  if (times >= WRITTEN_A_DAY) return { push: true, email: false, sms: false };
  batch.replace(path, { day, times: times + 1 });
  return wanted;
}

function remind(batch: RecordBatch, context: Context, uid: string, reminder: Reminder): void {
  const { message, noteTemplate } = reminder;
  const [title, route] = [textIn(reminder.title), textIn(reminder.route)];
  if (title) {
    const body = textIn(message) || 'Just a reminder.';
    const push = { title, body, route: route && isRoute(route) ? route : null };
    addMessage(batch, context, uid, push, channelsOf(batch, context, uid, reminder));
  }
  if (!isBlock(noteTemplate)) return; // a text would be taken apart into its letters
  const { own, clock } = context;
  const [id, now] = [own.newId(), clock.now()];
  const collection = own.read<NoteCollection>(`${NOTE_COLLECTION.path}/${noteTemplate.collection}`);
  const date = collection?.showDate ? now : noteTemplate.date; // a page of a diary is one of today
  const addedBy: NoteWriter = isOfStaff(own, uid, noteTemplate) ? 'staff' : 'customer';
  batch.replace(`${customerNotesPath(uid)}/${id}`, { ...noteTemplate, id, date, addedBy, addedAt: now, index: now.getTime() });
}

/** A note of the staff comes again as theirs. Customers store the copy themselves, so it has to say what staff have written. */
function isOfStaff(own: Records, uid: string, { addedBy, title, note, imageUrls }: CustomerNote): boolean {
  if (addedBy !== 'staff') return false;
  const where: Query['where'] = [
    ['addedBy', '==', 'staff'],
    ['title', '==', title],
  ];
  return own.readList<CustomerNote>(customerNotesPath(uid), { where }).some((one) => same([one.note, one.imageUrls], [note, imageUrls]));
}

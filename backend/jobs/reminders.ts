import { customerNotesPath } from '../../src/records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../../src/records/note-collection';
import { type Reminder, remindersPath } from '../../src/records/reminder';
import { nextRun } from '../../src/rules/schedule';
import { textIn } from '../../src/rules/untrusted';
import type { Context, RecordBatch } from '../context';
import { settleDue, settleRuns } from './due';
import type { Job } from './job';
import { addMessage } from './notify';

/** Reminders and recurring notes of customers. They go to whose they are, whoever their fields name. */
export const sendReminders: Job = {
  follows: [`${remindersPath('{uid}')}/{id}`],
  async settle({ uid, id }, context) {
    const { own, clock } = context;
    const path = `${remindersPath(uid)}/${id}`;
    const reminder = own.read<Reminder & { id: string }>(path);
    if (!reminder || reminder.archived) return null;
    const { type, time, runOccurances: limit } = reminder;
    const run = (batch: RecordBatch, ranOccurances: number) => {
      remind(batch, context, uid, reminder);
      batch.update(path, { ranOccurances });
    };
    if (type === 'recurring') return settleRuns(own, path, { next: (after) => nextRun(reminder, after), limit, work: run }, clock.now());
    return time && settleDue(own, path, [{ key: `${+time}`, at: time, work: (batch) => run(batch, 1) }], clock.now());
  },
};

function remind(batch: RecordBatch, context: Context, uid: string, reminder: Reminder): void {
  const { message, route, noteTemplate } = reminder;
  const title = textIn(reminder.title);
  if (title) addMessage(batch, context, uid, { title, body: textIn(message) || 'Just a reminder.', route }, reminder);
  if (!noteTemplate) return;
  const { own, clock } = context;
  const [id, now] = [own.newId(), clock.now()];
  const collection = own.read<NoteCollection & { id: string }>(`${NOTE_COLLECTION.path}/${noteTemplate.collection}`);
  const date = collection?.showDate ? now : noteTemplate.date; // a page of a diary is one of today
  batch.replace(`${customerNotesPath(uid)}/${id}`, { ...noteTemplate, id, date, addedAt: now, index: now.getTime() });
}

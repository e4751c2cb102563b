import { newStaffNote, type StaffNote, staffNotesPath } from '../../../records/staff-note';
import { blankStaffTask, type StaffTask, staffTasksPath } from '../../../records/staff-task';
import { showPage } from '../../testing';
import { UserStaffDetailPageModule } from '../user-staff-detail/user-staff-detail.module';
import { UserStaffCrudNotePage } from './user-staff-crud-note.page';

const [NOTES, TASKS] = [staffNotesPath('ben'), staffTasksPath('ben')];
const note: StaffNote = { ...newStaffNote(new Date(2027, 0, 4), 'Likes mornings.'), id: 'n' };
const task: StaffTask = { ...blankStaffTask(), id: 't', name: 'Call him' };

async function open(inputs: object) {
  const stored = { [`${NOTES}/n`]: note, [`${TASKS}/t`]: task };
  const shown = await showPage(UserStaffDetailPageModule, UserStaffCrudNotePage, {}, stored, { inputs: { uid: 'ben', ...inputs } });
  const close = vi.spyOn(shown.page.result, 'close').mockResolvedValue();
  return {
    ...shown,
    close,
    notes: () => shown.database.readList<StaffNote>(NOTES),
    tasks: () => shown.database.readList<StaffTask>(TASKS),
  };
}

test('a call leaves a note, and a task that begins with what the note said by then', async () => {
  const { page, text, notes, tasks } = await open({ autoMode: 'call' });
  expect([page.subjectNote.content, text().includes('VoiceMessage')]).toEqual(['Called on phone. ', true]);
  page.autoSetCallNote('NoAnswer');
  page.noteAddTask(true);
  page.setTaskTime('Tomorrow');
  page.subjectNote.content += ' Try again.';
  await Promise.all([page.handleAdd(), page.handleAdd()]); // a double tap
  expect(notes()).toHaveLength(2);
  expect(notes().find(({ id }) => id !== 'n')?.content).toBe('Called on phone. No answer. Try again.');
  const followup = tasks().find(({ id }) => id !== 't')!;
  expect(followup).toMatchObject({ name: 'Followup', description: 'Called on phone. No answer.', complete: false, archived: false });
  expect(followup.hhmmutc).toBe(`${followup.dueTime?.getUTCHours()}:${followup.dueTime?.getUTCMinutes()}`);
});

test('a changed note keeps its time; a task that is added to it is a new one; the list shows nothing of it before', async () => {
  const { page, notes, tasks } = await open({ mode: 'edit', note });
  page.subjectNote.content = 'Likes evenings.';
  page.noteAddTask(true);
  expect(note.content).toBe('Likes mornings.');
  await page.handleEdit();
  expect(notes()).toEqual([{ ...note, content: 'Likes evenings.' }]);
  expect(tasks()).toHaveLength(2);
});

test('a save leaves what a colleague has changed; a refused one stays on the screen', async () => {
  const { page, database, tasks, close, said } = await open({ mode: 'edit', taskOnly: true, task });
  await database.update(`${TASKS}/t`, { description: 'After five' });
  page.subjectTask.complete = true;
  await page.handleEdit();
  expect([tasks(), close.mock.calls.length]).toEqual([[{ ...task, description: 'After five', complete: true }], 1]);
  await page.handleDelete();
  expect(tasks()).toEqual([]);
  await page.handleEdit();
  expect([close.mock.calls.length, said[0], said.length]).toEqual([2, 'Delete task?', 2]);
});

import { TestBed } from '@angular/core/testing';

import { type CustomerNote, customerNotesPath, newNote, type NoteWriter } from '../../../records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import type { Role } from '../../../records/user';
import { SignInService } from '../../services/firebase/sign-in.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { type Options, settled, showPage } from '../../testing';
import { NotesCrudPageModule } from './notes-crud.module';
import { NotesCrudPage } from './notes-crud.page';

const PATH = `${customerNotesPath('anna')}/run`;
const note = (addedBy: NoteWriter): CustomerNote => ({
  ...newNote(addedBy, 'goals', new Date(2027, 0, 1)),
  id: 'run',
  title: 'Run',
  note: 'To the **bridge** <img src=x onerror="stolen = 1">',
});

/** Opens the page as the list before would. */
async function open(url: string, handed: CustomerNote | null, options: Options = {}, collection: Partial<NoteCollection> = {}) {
  const staff = url.startsWith('/controls');
  const uid = url.split('/')[staff ? 3 : 2];
  const stored = {
    [`${NOTE_COLLECTION.path}/goals`]: { ...NOTE_COLLECTION.blank(), name: 'Goals', ...collection },
    ...(handed && { [PATH]: handed }),
  };
  const editNote = handed && { uid: 'anna', note: handed };
  const providers = [{ provide: UserDetailService, useValue: { editNote } }];
  const roles: Role[] = staff ? ['staff'] : [];
  const params = { uid, ...(url.endsWith('add/goals') && { cid: 'goals' }) };
  const scene = await showPage(NotesCrudPageModule, NotesCrudPage, params, stored, {
    url,
    providers,
    roles,
    user: staff ? 'liam' : 'anna',
    ...options,
  });
  return { ...scene, found: () => scene.database.read<CustomerNote>(PATH) };
}

test('both sides write a note: what one has changed meanwhile stays when the other saves', async () => {
  const { page, element, text, database, found } = await open('/controls/users/anna/edit/note', note('customer'), {
    answers: { Actions: 'Edit' },
  });
  expect([text(), element.querySelector('[onerror]')]).toEqual([expect.stringMatching(/Run ?To the bridge$/), null]);
  await page.press();
  page.note.note = 'To the bridge and back.';
  await database.update(PATH, { title: 'Run on Sunday', complete: true });
  await settled();
  expect(page.note).toMatchObject({ title: 'Run on Sunday', note: 'To the bridge and back.' });
  await page.press();
  expect([page.mode, found()]).toMatchObject(['view', { title: 'Run on Sunday', note: 'To the bridge and back.', complete: true }]);
});

test('what the other side has written into the same text is replaced without a word only by who has seen it', async () => {
  const { page, database, found } = await open('/controls/users/anna/edit/note', note('customer'), {
    answers: { Actions: 'Edit', Changed: false },
  });
  await page.press();
  await database.update(PATH, { note: 'Squats.' });
  await settled();
  page.note.note += ' Ten of them.';
  await page.press();
  expect([page.mode, found()?.note]).toEqual(['view', 'Squats. Ten of them.']);

  await page.press();
  page.note.note = 'Jump squats.';
  await database.update(PATH, { note: 'My knee hurts.' });
  await settled();
  await page.press();
  expect([page.mode, page.note.note, found()?.note]).toEqual(['edit', 'Jump squats.', 'My knee hurts.']);
});

test.each<[string, string, NoteWriter, RegExp | null]>([
  ['customers change what they have written', '/note/anna/edit', 'customer', /Edit,Move,Add Review,Clear Reviews,Logs,Delete/],
  ['but only read what staff have written', '/note/anna/edit', 'staff', null],
  ['staff change both', '/controls/users/anna/edit/note', 'customer', /Edit,Move,Add Review,Clear Reviews,Delete/],
])('%s', async (_, url, writer, offered) => {
  const { page } = await open(url, note(writer), {}, { showAssociatedSequenceCompletionsLink: true });
  const actions = vi.spyOn(page['ui'], 'actions');
  await page.press();
  expect(actions.mock.calls.map(([, entries]) => entries.map(({ text }) => text).join())).toEqual(
    offered ? [expect.stringMatching(offered)] : [],
  );
});

test.each<[string, string, NoteWriter]>([
  ['a customer for himself, whatever the address says', '/note/somebody/add/goals', 'customer'],
  ['staff for a customer', '/controls/users/anna/add/note', 'staff'],
])('%s adds a note once, ticked off if it was', async (_, url, addedBy) => {
  const { page, database } = await open(url, null);
  Object.assign(page.note, { title: 'Run', collection: 'goals' });
  await page.toggleComplete();
  await Promise.all([page.press(), page.press()]);
  const added = database.readList<CustomerNote>(customerNotesPath('anna'));
  expect(added).toMatchObject([{ title: 'Run', collection: 'goals', addedBy, complete: true, completedAt: expect.any(Date) }]);
});

test.each(['/note/anna/edit', '/controls/users/anna/edit/note'])('a note leaves the screen with its reader: %s', async (url) => {
  const { text } = await open(url, note('customer'));
  expect(text()).toContain('bridge');
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect(text()).toMatch(/None$/);
});

test('without a note to show it leads to the list', async () => {
  const { went } = await open('/note/anna/edit', null);
  await settled();
  expect(went).toEqual(['/mynotes']);
});

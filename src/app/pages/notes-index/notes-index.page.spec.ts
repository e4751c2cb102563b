import { type CustomerNote, customerNotesPath, newNote } from '../../../records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { settled, showPage } from '../../testing';
import { NotesIndexPageModule } from './notes-index.module';
import { NotesIndexPage } from './notes-index.page';

const PATH = customerNotesPath('anna');
const note = (title: string, index: number, more: Partial<CustomerNote> = {}) => ({
  [`${PATH}/${title}`]: { ...newNote('customer', 'goals', new Date(2027, 0, index)), title, index, ...more },
});
const notes = { ...note('run', 2), ...note('swim', 1), ...note('old', 0, { archived: true, archivedAt: new Date(2027, 1, 3) }) };

function open(url: string, collection: Partial<NoteCollection> = {}, stored: object = notes, answers = {}) {
  const cid = url.split('/')[2];
  const settings = { ...NOTE_COLLECTION.blank(), name: 'Goals', noteType: 'Goal', orderBy: 'index', ...collection };
  return showPage(
    NotesIndexPageModule,
    NotesIndexPage,
    cid ? { cid } : {},
    { [`${NOTE_COLLECTION.path}/goals`]: settings, ...stored },
    { url, answers },
  );
}

test.each<[string, string, Partial<NoteCollection>, RegExp]>([
  ['in their order, without the archived ones', '/mynotes/goals', {}, /Goals ?Swim ?1\/1\/27, 12:00 AM ?Run ?2\/1\/27, 12:00 AM$/],
  ['those alone', '/mynotes/goals/archived', { dateDisplay: 'd MMM' }, /Archive ?Old ?Archived: 3 Feb$/],
  ['of every collection', '/mynotes', {}, /Notes ?Old ?Run ?Swim$/],
  ['that staff keep', '/notes/goals', { noneMessage: 'Ask your coach.' }, /Goals ?Ask your coach\.$/],
])('lists notes: %s', async (_, url, collection, shown) => {
  expect((await open(url, collection)).text()).toMatch(shown);
});

test('lists as many notes as the collection says, and the others on request', async () => {
  const { element, text } = await open('/mynotes/goals', { limit: 1 });
  expect(text()).not.toContain('Run');
  element.querySelector<HTMLElement>('app-show-more ion-chip')?.click();
  await settled();
  expect(text()).toMatch(/Swim.*Run.*AM$/);
});

test('shows notes whatever has been stored in them', async () => {
  const nonsense = {
    title: { a: 1 },
    note: 7,
    imageUrls: 'none',
    reviews: 'many',
    date: 'soon',
    addedAt: 'never',
  } as unknown as CustomerNote;
  const { text } = await open('/mynotes/goals', { icon: null }, { ...notes, ...note('x', 3, nonsense) });
  expect(text()).toMatch(/Swim.*Run/);
});

test.each<[string, Partial<NoteCollection>, object, string]>([
  ['another note', {}, notes, '/note/anna/add/goals'],
  ['no more than the collection holds', { limit: 2 }, notes, 'Reached Limit: You can only add 2 Goals'],
  ['one that comes back only where there is a page for that', { showRecurringLink: true }, notes, '/note/anna/add/goals'],
])('adds %s', async (_, collection, stored, answer) => {
  const { page, said, went } = await open('/mynotes/goals', collection, stored);
  await page.addNote();
  await settled();
  expect([...said, ...went]).toEqual([answer]);
});

test.each<[string, string, Partial<NoteCollection>, object, string[]]>([
  ['several notes', '/mynotes/goals', { analysisUrls: ['/chart'] }, notes, ['Archived', 'Analysis', 'Reorder', 'Move All', 'Archive All']],
  ['the archive', '/mynotes/goals/archived', {}, notes, ['Show More']],
  ['a full collection of one', '/mynotes/goals', { showArchived: false, limit: 1 }, note('run', 1), ['Move All']],
  ['a single note', '/mynotes/goals', { showArchived: false }, note('run', 1), []],
])('offers what can be done with %s', async (_, url, collection, stored, offered) => {
  const { page } = await open(url, collection, stored);
  const ask = vi.spyOn(page['ui'], 'ask');
  await page.options();
  expect(ask.mock.calls.map(([, , answers]) => answers)).toEqual(offered.length ? [['Cancel', ...offered]] : []);
});

test('archives all notes on the screen after a question', async () => {
  const { page, text, database, said } = await open('/mynotes/goals', {}, notes, { Options: 'Archive All' });
  await page.options();
  await settled();
  expect([/None ?Add one\.$/.test(text()), said.at(-1)]).toEqual([true, 'Archive all notes?']);
  expect(database.readList<CustomerNote>(PATH).every(({ archived }) => archived)).toBe(true);
});

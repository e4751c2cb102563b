import { Component, NgModule } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { take } from 'rxjs';

import type { SettingsKind } from '../../../records/kind';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import type { Stored } from '../../../records/stored';
import { THEME } from '../../../records/theme';
import { Database } from '../../services/database/database.service';
import { Unsaved } from '../../services/unsaved/unsaved.service';
import { loseAnswers, settled, showPage } from '../../testing';
import { StaffModule } from '../staff.module';
import { containers } from './containers';
import { joinedGroup } from './joined-group';
import { type EditorDiffers, recordEditor } from './record-editor';
import { entries } from './store';

const PATH = `${PRODUCT_COLLECTION.path}/a`;
const order: string[] = [];
const differs: EditorDiffers<ReturnType<typeof PRODUCT_COLLECTION.blank>> = {
  canAdd: ({ name }) => !!name,
  prepare: (collection, act) => order.push(`prepare ${act} ${collection.id}`),
  after: (_collection, id, act) => order.push(`after ${act} ${id}`),
  copy: { ending: ' - copy' },
};

@Component({
  standalone: false,
  template: `<app-editor [editor]="editor"><app-text-row label="Name" [(value)]="editor.record.name" /></app-editor>`,
})
class EditorPage {
  readonly editor = recordEditor(PRODUCT_COLLECTION, differs);
  readonly named = [containers(PRODUCT_COLLECTION), joinedGroup('who drink tea.')];
}
@NgModule({ declarations: [EditorPage], imports: [StaffModule] })
class EditorPageModule {}

const show = (id: string, answers = {}) => showPage(EditorPageModule, EditorPage, { id }, { [PATH]: { name: 'Coffee' } }, { answers });

beforeEach(() => order.splice(0));

test('a new record is asked for, prepared, written once with its id, and followed by the list', async () => {
  const { page, database, said, went } = await show('add');
  expect([page.editor.title, page.editor.allowed]).toEqual(['Add Collection', false]);
  page.editor.record.name = 'Tea';
  await page.editor.add();
  const added = database.readList<Stored & { name: string }>(PRODUCT_COLLECTION.path).find(({ name }) => name === 'Tea');
  expect(added).toMatchObject({ requiredGroups: [], index: 100 });
  expect(order).toEqual(['prepare add null', `after add ${added?.id}`]);
  expect([...said, ...went]).toEqual(['Add collection?', '/collection/manager']);
});

test('the form follows the stored record, and stays as it is when that is deleted or the question is refused', async () => {
  const { page, database, went } = await show('a', { Delete: false });
  expect(page.editor.record).toMatchObject({ id: 'a', name: 'Coffee', availableAt: [] });
  await database.update(PATH, { name: 'Espresso' });
  await settled();
  expect(page.editor.record.name).toBe('Espresso');
  await page.editor.delete();
  expect(database.read(PATH)).not.toBeNull();
  await database.remove(PATH);
  await settled();
  expect(page.editor.record.name).toBe('Espresso');
  expect(went).toEqual([]);
});

test('staff read it before they delete what the app opens with', async () => {
  const { page, database, said } = await show('a', { Delete: false });
  await database.replace(THEME.path, { ...THEME.blank(), homepage: '/collections/a' });
  await settled();
  await page.editor.delete();
  expect(said).toEqual([expect.stringContaining('Delete collection? The app opens with it')]);
});

test('whoever would lose what he has written is asked, and nobody else', async () => {
  const { page, said } = await show('add', { Leave: false });
  const mayLeave = () => TestBed.inject(Unsaved).mayLeave();
  const closes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  page.editor.preset({ availableAt: ['north'] });
  page.editor.record.name = ''; // typed and emptied again
  expect([await mayLeave(), closes(), said]).toEqual([true, true, []]);
  for (const group of page.named) {
    group.newName = 'Drinks';
    expect(await mayLeave()).toBe(false);
    group.newName = '';
  }
  page.editor.record.name = 'Tea';
  expect([await mayLeave(), closes(), said.length]).toEqual([false, false, 3]);
  await page.editor.add();
  expect([await mayLeave(), closes()]).toEqual([true, true]);
});

test('a refused write keeps the screen and what was typed', async () => {
  const { page, said, went, fixture } = await show('a');
  vi.spyOn(fixture.debugElement.injector.get(Database), 'update').mockRejectedValue(new Error('The disk is full.'));
  page.editor.record.name = 'Cocoa';
  await page.editor.save();
  expect([page.editor.record.name, ...said, ...went]).toEqual(['Cocoa', 'Edit collection?', 'Error: The disk is full.']);
  expect(order).toEqual(['prepare edit a']);
});

test('a copy is stored beside its record as it stands on the form', async () => {
  const { page, database, went } = await show('a');
  Object.assign(page.editor.record, { name: 'Cocoa', index: 7 });
  await page.editor.duplicate();
  expect(database.readList(PRODUCT_COLLECTION.path).length).toBe(2);
  expect(database.readList(PRODUCT_COLLECTION.path, { where: [['name', '==', 'Cocoa - copy']] })).toMatchObject([{ index: 7 }]);
  expect([database.read(PATH), went]).toMatchObject([{ name: 'Coffee' }, ['/collection/manager']]);
});

test('a second try to add makes no second record, though the answer to the first was lost', async () => {
  const { page, database, said } = await show('add');
  const source = TestBed.inject(Database);
  const replace = source.replace.bind(source);
  vi.spyOn(source, 'replace').mockImplementationOnce((path, record) => replace(path, record).then(() => Promise.reject(new Error('lost'))));
  page.editor.record.name = 'Tea';
  await page.editor.add();
  page.editor.record.name = 'Green Tea';
  await page.editor.add();
  expect(said).toContain('Error: lost');
  const names = database.readList<Stored & { name: string }>(PRODUCT_COLLECTION.path).map(({ name }) => name);
  expect(names.sort()).toEqual(['Coffee', 'Green Tea']);
});

test('an entry of a stored list is known by what it holds, wherever others have moved it', async () => {
  interface Book {
    name: string;
  }
  const SHELF: SettingsKind<{ books: Book[] }> = { path: 'shelf/shelf', blank: () => ({ books: [] }) };
  const books = (names: string) => [...names].map((name) => ({ name }));
  @Component({ standalone: false, template: '' })
  class ShelfPage {
    readonly first = entries(SHELF, 'books');
    readonly second = entries(SHELF, 'books');
  }
  @NgModule({ declarations: [ShelfPage] })
  class ShelfPageModule {}
  const { page, database } = await showPage(ShelfPageModule, ShelfPage, {}, { [SHELF.path]: { books: books('abc'), room: 4 } });
  const shelf = () => database.read(SHELF.path);

  const opened: (string | undefined)[] = [];
  const reading = page.first.live('1').subscribe((book) => opened.push(book?.name));
  page.second.live('2').pipe(take(1)).subscribe();
  await settled();
  await database.update(SHELF.path, { books: books('bxc') });
  await settled();
  expect(opened).toEqual(['b', 'b']);
  await page.first.save('1', { name: 'B' });
  loseAnswers();
  await page.first.add('add', { id: 'new', name: 'd' });
  expect(shelf()).toMatchObject({ room: 4, books: books('Bxcd') });

  reading.unsubscribe();
  await database.update(SHELF.path, { books: books('Bxd') });
  await expect(page.second.remove('2')).rejects.toThrow('This entry has been changed or deleted elsewhere.');
  expect(shelf()).toMatchObject({ books: books('Bxd') });
});

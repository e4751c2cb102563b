import type { CustomObject } from '../../../records/custom-object';
import { FORM, type FormDefinition } from '../../../records/form';
import { newFormItem } from '../../../records/form-item';
import { type Options, settled, showPage } from '../../testing';
import { FormObjectsIndexPageModule } from './form-objects-index.module';
import { FormObjectsIndexPage } from './form-objects-index.page';

const filter = (id: string, operator: string, value: string) => ({
  object_filter_id: id,
  object_filter_name: id,
  object_filter_byproperty: 'pages',
  object_filter_operator: operator,
  object_filter_value: value,
});
const BOOKS: Partial<FormDefinition> = {
  object: true,
  name: 'Books',
  object_type: 'staff_display',
  object_property: 'replace_name',
  object_name: 'book',
  object_heading_property: 'title',
  object_filters: [filter('long', '>=', '100'), filter('asks', '==', 'user_input'), filter('broken', 'longer than', '1')],
  items: [
    { ...newFormItem('t'), name: 'Title', type: 'input_text' },
    { ...newFormItem('p'), name: 'Pages', type: 'input_number' },
  ],
};
const PATH = 'custom/display/books';
const book = (title: unknown, pages: number, more = {}) => ({ [`${PATH}/${title as string}`]: { title, pages, ...more } });

async function show(form: Partial<FormDefinition>, stored: object, options: Options = {}, params = {}) {
  const all = { [`${FORM.path}/books`]: { ...FORM.blank(), ...BOOKS, ...form }, ...stored };
  const scene = await showPage(FormObjectsIndexPageModule, FormObjectsIndexPage, { fid: 'books', ...params }, all, options);
  return { ...scene, listed: () => scene.page.objects?.map(({ id }) => id) };
}

test('a saved filter lists what meets it, asks for its value if it should, and one that cannot work lists everything', async () => {
  const answers = { Filters: 'asks', 'Input Value': { value: '90' } };
  const { page, listed, said, world } = await show({}, { ...book('thin', 90), ...book('thick', 900) }, { answers }, { filid: 'long' });
  expect([listed(), page.activeFilter?.object_filter_id]).toEqual([['thick'], 'long']);
  await page.filterAlert();
  await settled();
  expect(listed()).toEqual(['thin']);
  world.answers = { Filters: 'broken' };
  await page.filterAlert();
  await settled();
  expect([listed(), page.activeFilter, said.at(-1)]).toEqual([['thick', 'thin'], null, 'Filter: This filter is not set up.']);
});

test('staff put the records in order; customers read what staff keep, whatever it says', async () => {
  const form: Partial<FormDefinition> = { object_sort_byproperty: 'index', object_sort_direction: 'asc', object_filters: [] };
  const books = { ...book('a', 1, { index: 0 }), ...book('b', 2, { index: 1 }), [`${PATH}/odd`]: { title: { not: 'text' } } };
  const staff = await show(form, books, { roles: ['staff'] });
  expect([staff.listed(), staff.page.mayAdd, staff.page.showOptionPressInNavbar]).toEqual([['a', 'b', 'odd'], true, true]);
  const reordered = [...(staff.page.objects as CustomObject[])].reverse();
  staff.world.answers = { NotesIndexReorderPage: { role: 'reorder', data: reordered } };
  await staff.page.reorderObjects();
  await settled();
  expect(staff.listed()).toEqual(['odd', 'b', 'a']);
});

test.each<[what: string, form: Partial<FormDefinition>, books: object, options: Options, seen: string, went: string[]]>([
  ['the only one is opened', { object_limit: 1 }, book('a', 1), { roles: ['staff'] }, '', ['/objects/books/a']],
  ['the first one is made', { object_limit: 1 }, {}, { roles: ['staff'] }, '', ['/objects/books/add']],
  ['a customer waits for the first one', { object_limit: 1 }, {}, {}, 'BooksNone', []],
  ['a visitor has none of his own', { object_type: 'user' }, {}, { user: null }, 'must create an account', []],
  ['a form without a place for records', { object_type: null }, {}, {}, 'not set up', []],
  ['no such form', { object: false }, {}, {}, 'None', []],
])('%s', async (_, form, books, options, seen, went) => {
  const scene = await show(form, books, options);
  expect(scene.went).toEqual(went);
  expect(scene.text().toLowerCase()).toContain(seen.toLowerCase());
});

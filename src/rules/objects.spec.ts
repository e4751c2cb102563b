import type { CustomObject, ObjectPropertyMode, ObjectStorageKind } from '../records/custom-object';
import { FORM, type FormDefinition } from '../records/form';
import { type Answer, type FormItemType, newFormItem } from '../records/form-item';
import { fillFrom, filterQuery, objectPath, objectRoute, objectRow, propertyKey, sortObjects, toObject } from './objects';

const form = (items: [name: string, type: FormItemType, value?: Answer][], more: Partial<FormDefinition> = {}): FormDefinition => ({
  ...FORM.blank(),
  id: 'books',
  object_property: 'replace_name',
  items: items.map(([name, type, value = null]) => ({ ...newFormItem(name), name, type, value })),
  ...more,
});

it.each<[ObjectStorageKind | null, string | null, string | null]>([
  ['staff', null, 'custom/staff/books'],
  ['staff_display', 'anna', 'custom/display/books'],
  ['user_display', 'anna', 'users/anna/custom/display/books'],
  ['user', null, null],
  [null, 'anna', null],
])('records of the kind %s lie for %s at %s', (object_type, uid, path) => {
  expect(objectPath({ id: 'books', object_type }, uid)).toBe(path);
});

it.each<[ObjectPropertyMode | null, string | null, string | null]>([
  ['name', ' Phone no.', ' Phone no.'],
  ['replace_name', ' Date of Birth ', 'date_of birth'],
  ['id', 'Pages', 'a'],
  ['replace_name', ' ', null],
  ['name', null, null],
  [null, 'Pages', null],
])('by %s the question %j is kept as %j', (mode, name, key) => {
  expect(propertyKey({ ...newFormItem('a'), name }, mode)).toBe(key);
});

it('keeps dates as dates, and finds its answers again', () => {
  const read = '2026-03-01T09:00:00.000Z';
  const filled = form([
    ['Title', 'input_text', 'Emma'],
    ['Read on', 'date', read],
    ['Lent on', 'date', ''],
    ['Pages', 'input_number'],
  ]);
  const stored = { title: 'Emma', read_on: new Date(read), lent_on: null, pages: null };
  expect(toObject(filled)).toEqual(stored);

  const again = form([
    ['Title', 'input_text', 'typed'],
    ['Read on', 'date', 'typed'],
    ['Lent on', 'date', 'typed'],
    ['New', 'input_text', 'typed'],
  ]);
  fillFrom(again, { ...stored, id: '1', index: 3 });
  expect(again.items.map(({ value }) => value)).toEqual(['Emma', read, null, 'typed']);
});

const LIBRARY = form([
  ['Title', 'input_text'],
  ['Pages', 'input_number'],
  ['Lent', 'toggle'],
  ['Read', 'date'],
]);

it.each([
  ['pages', '>=', '100', 100],
  ['pages', '==', 'many', 'many'],
  ['title', '==', '100', '100'],
  ['lent', ' == ', 'false', false],
  ['read', '<', '2026-03-01T09:00:00.000Z', new Date('2026-03-01T09:00:00.000Z')],
])('compares %s %s %j as what it is', (object_filter_byproperty, object_filter_operator, object_filter_value, value) => {
  const filter = { object_filter_id: '1', object_filter_name: '', object_filter_byproperty, object_filter_operator, object_filter_value };
  expect(filterQuery(LIBRARY, filter)).toEqual({ where: [[[object_filter_byproperty], object_filter_operator.trim(), value]] });
  expect(filterQuery(LIBRARY, { ...filter, object_filter_operator: 'is' })).toBeNull();
});

it.each<[string | null, 'asc' | 'desc', string]>([
  ['title', 'asc', 'adbc'],
  ['pages', 'asc', 'bacd'],
  ['pages', 'desc', 'cabd'],
  ['lent', 'asc', 'bdac'],
  ['lent', 'desc', 'acbd'],
  ['index', 'asc', 'cabd'],
  ['index', 'desc', 'acbd'],
  [null, 'asc', 'abcd'],
])('sorts by %s %s', (object_sort_byproperty, object_sort_direction, order) => {
  const records: CustomObject[] = [
    { id: 'a', title: 'emma', pages: 90, lent: false, index: 2 },
    { id: 'b', title: 'Nana', pages: 9, lent: true },
    { id: 'c', title: 'ulysses', pages: 900, lent: false, index: 1 },
    { id: 'd', title: 'EMMA', pages: null, lent: true },
  ];
  const sorted = sortObjects({ ...LIBRARY, object_sort_byproperty, object_sort_direction }, records);
  expect(sorted.map(({ id }) => id).join('')).toBe(order);
});

it('puts an id into a route once, whatever it holds', () => {
  expect(objectRoute('/book/${oid}/${oid}', 'oid', '$&')).toBe('/book/$&/${oid}');
});

const DAY = new Date(2026, 2, 5, 14, 7);

it.each<[value: unknown, pattern: string | null, line: string]>([
  [DAY, 'd MMMM yyyy', '5 March 2026'],
  [DAY, "'made on' d MMM ''yy 'at' h 'o''clock'", "made on 5 Mar '26 at 2 o'clock"],
  [DAY, null, '5/3/26, 2:07 PM'],
  [['Emma', 7, { not: 'text' }], null, 'Emma, 7'],
  [new Date(NaN), null, ''],
  [undefined, null, ''],
])('%j is listed by the pattern %j as %j', (value, object_date_format_display, line) => {
  const listed = form([], { object_heading_property: 'title', object_subheading_property: 'more', object_date_format_display });
  expect(objectRow(listed, { id: '1', title: 0, more: value })).toEqual({ picture: undefined, heading: '0', line });
  expect(objectRow({ ...listed, object_image_property: 'cover' }, { id: '1' }).picture).toBeNull();
});

it('a record without its heading is listed by its first answer', () => {
  const listed = form([['Cover', 'image'], ['Pages', 'input_number'], ['Author', 'input_text']], { object_heading_property: 'title' }); // prettier-ignore
  expect(objectRow(listed, { id: '1', cover: 'https://a.b/c.png', pages: null, author: 'Ann' }).heading).toBe('Ann');
});

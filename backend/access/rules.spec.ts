import type { Fields, Value } from '../firestore/types';
import { firestoreAccess } from './access';
import { readRules } from './rules';

const rulesFile = (body: string) => `rules_version = '2';
service cloud.firestore { match /databases/{database}/documents {
${body}
} }`;

const stored = new Map<string, Fields>([['flags/open', { on: { booleanValue: true } }]]);
const documents = {
  get: (path: string) => (stored.has(path) ? { path, fields: stored.get(path)!, created: 0, updated: 0 } : undefined),
};
const anna = { uid: 'anna', token: { email_verified: true, level: 2 } };

/** Whether an update of `things/a` is allowed under one condition. */
function allowed(condition: string, helpers = ''): boolean {
  const access = firestoreAccess(
    readRules(rulesFile(`match /things/{id} { ${helpers} allow update: if ${condition}; }`), 'cloud.firestore'),
    documents,
  );
  const before: Fields = {
    name: { stringValue: 'Tea' },
    count: { integerValue: '2' },
    price: { doubleValue: 2 },
    none: { nullValue: null },
    end: { timestampValue: '2020-01-01T00:00:00.000001Z' },
    tags: { arrayValue: { values: [{ stringValue: 'a' }, { stringValue: 'b' }] } },
    more: { mapValue: { fields: { deep: { stringValue: 'x' } } } },
  };
  const after: Fields = { ...before, name: { stringValue: 'Coffee' }, more: structuredClone(before['more']), extra: { nullValue: null } };
  const batch = new Map<string, Fields | null>([
    ['flags/new', { on: { booleanValue: true } }],
    ['flags/open', null],
  ]);
  try {
    access.write(anna, 'things/a', { path: 'things/a', fields: before, created: 0, updated: 0 }, after, batch);
    return true;
  } catch {
    return false;
  }
}

const flag = (name: string) => `/databases/$(database)/documents/flags/${name}`;

test.each([
  // whole and broken numbers are equal but of two types
  ["resource.data.count == resource.data.price && 5 / 2 == 2 && 5 / 2.0 == 2.5 && !(resource.data.price is int) && 'a' != 1", true],
  ["resource.data.count + 1 == 3 && -1 < 0 && 7 % 4 * 2 == 6 && 'a' + 'b' == 'ab'", true],
  ['1 / 0 == 1 || true', true],
  // a null field is there, a missing one is an error
  ["resource.data.none == null && 'none' in resource.data && !('gone' in resource.data)", true],
  ['resource.data.gone == null', false],
  ["resource.data.get('none', 1) == null && resource.data.get('gone', 1) == 1", true],
  ['resource.data.constructor != null', false],
  // one side that decides is enough, whatever the other one lacks
  ['resource.data.gone == 1 || true', true],
  ['true || resource.data.gone == 1', true],
  ['!(resource.data.gone == 1 && false)', true],
  ['resource.data.gone == 1 || false', false],
  ['resource.data.name', false],
  ['resource.data.name && true', false],
  ["resource.data.count < 'a'", false],
  ['resource.data.end < request.time && resource.data.end is timestamp', true],
  ["request.resource.data.diff(resource.data).affectedKeys().hasOnly(['name', 'extra'])", true],
  ["request.resource.data.diff(resource.data).affectedKeys().hasOnly(['name'])", false],
  [
    "resource.data.tags.hasAll(['b']) && !resource.data.tags.hasAny(['c']) && 'a' in resource.data.tags && resource.data.tags[1] == 'b'",
    true,
  ],
  ["resource.data.more['deep'] == 'x' && resource.data.more.deep.upper() == 'X' && resource.data.keys().size() == 7", true],
  // "matches" means the whole text
  ["resource.data.name.matches('T.a') && !resource.data.name.matches('T') && !('Team' .matches('a|Tea'))", true],
  ["true || false && false ? id == 'a' : false", true],
  ['request.auth.token.email_verified && request.auth.token.level == 2', true],
  [`exists(${flag('open')}) && get(${flag('open')}).data.on && !existsAfter(${flag('open')}) && getAfter(${flag('new')}).data.on`, true],
  [`!exists(${flag('new')})`, true],
  [`get(${flag('new')}) == null`, false],
  // a part of a path must stay one part
  [`!exists(${flag("$('new/x/new')")})`, false],
  [`!exists(${flag("$('')")})`, false],
  // ten documents, the same one counts once
  [Array.from({ length: 12 }, () => `exists(${flag('open')})`).join(' && '), true],
  [Array.from({ length: 10 }, (_, i) => `!exists(${flag('f' + i)})`).join(' && '), true],
  [Array.from({ length: 11 }, (_, i) => `!exists(${flag('f' + i)})`).join(' && '), false],
])('%s is %s', (condition, expected) => expect(allowed(condition)).toBe(expected));

test('functions see the names around them, not those of their caller, and may stand below it', () => {
  const helpers = `function first(id) { return second(id + 'b'); } function second(x) { let y = x + 'c'; let z = y + id; return z == 'abca'; }`;
  expect(allowed('first(id)', helpers)).toBe(true);
});

test('a request may take a thousand expressions', () => {
  // each of these takes eight, with its call and the "and" before it
  const helpers = `function one() { return resource.data.count == 2; } function ten() { return ${Array(10).fill('one()').join(' && ')}; }`;
  const times = (count: number) => allowed(Array(count).fill('ten()').join(' && '), helpers);
  expect([times(10), times(15)]).toEqual([true, false]);
});

test.each([
  ['allow read: if tem();', 3, 'unknown function "tem"'],
  ['allow read: if usr == null;', 3, 'unknown name "usr"'],
  ['allow read: if request.auth.id == 1;', 3, 'unknown name "id"'],
  ["allow read: if 'a'.trim() == 'a';", 3, 'unknown function "trim"'],
  ['allow read: if resource.data.a is text;', 3, 'unknown type "text"'],
  ['allow look: if true;', 3, 'unknown operation "look"'],
  ['function a(x) { return x; }\nallow read: if a();', 4, '"a" takes 1 values, not 0'],
  ['function a(b, c, d, e, f, g, h, i) { return true; }', 3, 'a function takes at most 7 values'],
  ['function a() {\n return b(); }\nfunction b() {\n return a(); }', 6, '"a" calls itself'],
  ['allow read: if true /* two\nlines */\nallow write: if true;', 5, 'expected ";"'],
])('the file is refused: %s', (rule, line, message) => {
  expect(() => readRules(rulesFile(`match /a/{b} { ${rule} }`), 'cloud.firestore')).toThrow(`line ${line}: ${message}`);
});

test('a list is judged by what its query fixes, never by what is stored', () => {
  const rules = `
    match /news/{id} { allow list: if resource.data.status == 'sent'; }
    match /named/{id} { allow list: if id != 'secret'; }
    match /sly/{id} { allow list: if !('secret' in resource.data) || resource.data.size() == 1; }
    match /single/one { allow read: if true; }
    match /tree/{rest=**} { allow read: if true; }
    match /{path=**}/tasks/{id} { allow read: if true; }`;
  const access = firestoreAccess(readRules(rulesFile(rules), 'cloud.firestore'), documents);
  const sent: Value = { stringValue: 'sent' };
  const where = (op: string, value = sent) => ({ fieldFilter: { field: { fieldPath: 'status' }, op, value } });
  const may = (parent: string, collectionId: string, filter = where('EQUAL'), allDescendants = false) => {
    try {
      access.list(anna, parent, { from: [{ collectionId, allDescendants }], where: filter });
      return true;
    } catch {
      return false;
    }
  };
  expect([may('', 'news'), may('', 'news', where('NOT_EQUAL')), may('', 'news', where('EQUAL', { stringValue: 'new' }))]).toEqual([
    true,
    false,
    false,
  ]);
  const both = (op: 'AND' | 'OR') => ({ compositeFilter: { op, filters: [where('EQUAL'), where('EQUAL')] } });
  expect(['AND', 'OR'].map((op) => may('', 'news', both(op as 'AND') as never))).toEqual([true, false]);
  expect([may('', 'named'), may('', 'sly'), may('', 'single'), may('', 'tree'), may('tree/a', 'b')]).toEqual([
    false,
    false,
    false,
    true,
    true,
  ]);
  // only a rule that begins with every place speaks for a search in every place
  const everywhere = (name: string) => may('', name, where('EQUAL'), true);
  expect([everywhere('tasks'), everywhere('tree'), everywhere('news'), may('users/a', 'tasks')]).toEqual([true, false, false, true]);
  const wide = firestoreAccess(readRules(rulesFile('match /{path=**} { allow read: if true; }'), 'cloud.firestore'), documents);
  expect(() => wide.list(null, '', { from: [{ collectionId: 'tasks', allDescendants: true }] })).not.toThrow();
});

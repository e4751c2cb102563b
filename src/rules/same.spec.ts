import { changesOf, followedPlace, mergedEntries, placeOf, same } from './same';

test('stored values are compared by what they hold', () => {
  const code = () => ({ name: 'iron', until: new Date(5), groups: ['a', 'b'], limit: null });
  expect(same(code(), { limit: null, groups: ['a', 'b'], until: new Date(5), name: 'iron' })).toBe(true);
  for (const other of [
    { until: new Date(6) },
    { until: {} },
    { groups: ['b', 'a'] },
    { groups: { 0: 'a', 1: 'b' } },
    { limit: undefined },
    { more: null },
  ])
    expect(same(code(), { ...code(), ...other }), JSON.stringify(other)).toBe(false);
  expect(changesOf({ ...code(), limit: 3 }, { ...code(), limit: null as number | null })).toEqual({ limit: 3 });
});

test.each([
  ['nothing changed', 'abc', 1],
  ['an earlier entry was removed', 'bc', 0],
  ['one was put in front', 'xabc', 2],
  ['the entry itself was changed', 'aXc', 1],
  ['it was removed', 'ac', -1],
  ['it was removed and another added', 'acx', -1],
  ['another stands in its place', 'acb', 2],
])('an entry is followed through its list: %s', (_, now, place) => {
  expect(followedPlace(1, [...'abc'], [...now])).toBe(place);
});

test('of equal entries the one at the old place counts', () => {
  expect([placeOf('a', [...'aba'], 2), placeOf('a', [...'aba'], 1), placeOf('c', [...'aba'], 1)]).toEqual([2, 0, -1]);
});

test.each([
  ['both have changed one', 'Abc', 'abC', 'AbC'],
  ['both have changed the same', 'Abc', 'ábc', 'Abc'],
  ['both have added one', 'abcx', 'aybc', 'aybcx'],
  ['one was changed and deleted', 'Ac', 'bc', 'Ac'],
  ['one was moved, another changed', 'cab', 'aBc', 'caB'],
  ['others have moved one', 'Abc', 'cab', 'cAb'],
])('entries with ids are as two people have left them: %s', (_, mine, now, merged) => {
  const entries = (names: string) => [...names].map((name) => ({ id: name.normalize('NFD')[0].toLowerCase(), name }));
  expect(mergedEntries(entries(mine), entries('abc'), entries(now))).toEqual(entries(merged));
});

test('steps that two people have added stay both, told apart by their names', () => {
  const steps = (...names: string[]) => names.map((name) => ({ name }));
  expect(mergedEntries(steps('new', 'waiting'), steps('new'), steps('new', 'called'))).toEqual(steps('new', 'called', 'waiting'));
  expect(mergedEntries(steps('new', 'new'), steps('new'), steps('new', 'called'))).toBeNull();
});

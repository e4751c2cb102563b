import { type EntryAnswer, entryList } from './entry-list';

interface Level {
  name: string;
}
const levels = (names: string): Level[] => [...names].map((name) => ({ name }));

test.each<[string, string, (list: Level[]) => Level[], EntryAnswer<Level> | undefined, string]>([
  ['is changed', 'abc', (list) => list, { role: 'edit', data: { name: 'B' } }, 'aBc'],
  ['is deleted where others have moved it', 'abc', () => levels('xyab'), { role: 'delete', data: { name: 'b' } }, 'xya'],
  ['stays as it was typed when others have deleted it', 'abc', () => levels('ac'), { role: 'edit', data: { name: 'B' } }, 'acB'],
  ['is gone when others have deleted it as well', 'abc', () => levels('ac'), { role: 'delete', data: { name: 'b' } }, 'ac'],
  [
    'is told from one that was like it',
    'abb',
    (list) => {
      list[1].name = 'B';
      return list;
    },
    { role: 'edit', data: { name: 'B' } },
    'aBb',
  ],
  ['is left alone without an answer', 'abc', (list) => list, undefined, 'abc'],
])('an entry %s', async (_what, names, meanwhile, answer, expected) => {
  const record = { levels: levels(names) };
  const list = entryList<Level>(
    () => record.levels,
    async () => {
      record.levels = meanwhile(record.levels);
      return answer;
    },
  );
  await list.edit(1);
  expect(record.levels.map(({ name }) => name).join('')).toBe(expected);
});

import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { openDisk } from './disk';
import { openDocuments } from './documents';
import { records } from './records';

let folder: string;
beforeEach(() => (folder = mkdtempSync(join(tmpdir(), 'documents-'))));
afterEach(() => rmSync(folder, { recursive: true, force: true }));

it('brings everything back after a restart, with versions that never go back', async () => {
  let disk = openDisk(folder);
  const first = openDocuments('shop', disk);
  const hand = records(first);
  await hand.replace('users/anna', { name: 'Anna 💪', at: new Date(5) });
  await hand.replace('users/ben', { name: 'Ben' });
  const seen = first.version;
  await hand.remove('users/ben');
  await hand.replace('users/anna/cart/1', { number: 1 });
  await records(openDocuments('platform', disk)).replace('users/anna', { other: true });
  const { version } = first;
  await disk.close();

  vi.spyOn(Date, 'now').mockReturnValue(1000);
  disk = openDisk(folder);
  const again = openDocuments('shop', disk);
  expect(again.version).toBe(version);
  expect(records(again).readList('users')).toEqual([{ id: 'anna', name: 'Anna 💪', at: new Date(5) }]);
  expect(again.changedSince(seen)!.map(({ path, after }) => [path, !!after])).toEqual([
    ['users/anna/cart/1', true],
    ['users/ben', false],
  ]);
  await records(again).replace('users/ben', { name: 'Ben' });
  expect(again.version).toBe(version + 1);
  vi.restoreAllMocks();
  await disk.close();
});

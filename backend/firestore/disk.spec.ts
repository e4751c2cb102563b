import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { open } from 'lmdb';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Query } from '../../src/records/stored';
import { openDisk } from './disk';
import { openDocuments } from './documents';
import { records } from './records';

let folder: string;
beforeEach(() => (folder = mkdtempSync(join(tmpdir(), 'documents-'))));
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true, force: true });
});

it('has everything that was confirmed after a kill, and versions that never go back', async () => {
  const disk = openDisk(join(folder, 'first'));
  const first = openDocuments('shop', disk);
  const hand = records(first);
  await hand.replace('users/anna', { name: 'Anna 💪', at: new Date(5) });
  await hand.replace('users/ben', { name: 'Ben' });
  const seen = first.version;
  await hand.remove('users/ben');
  await hand.replace('users/anna/cart/1', { number: 1 });
  await records(openDocuments('maker', disk)).replace('users/anna', { other: true });
  // What a killed process leaves behind: the files as they are, nothing closed.
  cpSync(join(folder, 'first'), join(folder, 'second'), { recursive: true });
  await disk.close();

  vi.spyOn(Date, 'now').mockReturnValue(1000);
  const restarted = openDisk(join(folder, 'second'));
  const again = openDocuments('shop', restarted);
  expect(again.version).toBe(first.version);
  expect(records(again).readList('users')).toEqual([{ id: 'anna', name: 'Anna 💪', at: new Date(5) }]);
  expect(again.changedSince(seen)!.map(({ path, after }) => [path, !!after])).toEqual([
    ['users/anna/cart/1', true],
    ['users/ben', false],
  ]);
  expect(again.changedSince(first.version + 1)).toBeNull();
  await records(again).replace('users/ben', { name: 'Ben' });
  expect(again.version).toBe(first.version + 1);
  await restarted.close();
});

it('forgets old deletes, and then says that it cannot tell what changed', async () => {
  const month = 31 * 24 * 3600_000;
  let disk = openDisk(folder);
  let documents = openDocuments('shop', disk);
  await records(documents).replace('users/ben', { name: 'Ben' });
  const seen = documents.version;
  await records(documents).remove('users/ben');
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + month);
  await records(documents).replace('users/anna', { name: 'Anna' });
  for (const kept of [1, 0]) {
    await disk.close();
    disk = openDisk(folder);
    expect([...disk.deletions('shop')].length).toBe(kept);
    documents = openDocuments('shop', disk);
    expect(documents.changedSince(seen)).toBeNull();
  }
  await disk.close();
});

it('finds what lies on the disk by every kind of field, and what was deleted, in a folder of an older version too', async () => {
  let disk = openDisk(folder);
  const first = openDocuments('shop', disk);
  await records(first).replace('users/anna', { name: 'Ann', tags: ['new'], home: { city: 'Bonn' }, constructor: 1 });
  await disk.close();
  const older = open({ path: folder });
  const texts = older.openDB<string, string>({ name: 'shop texts', encoding: 'string' });
  await texts.put('users/anna', texts.get('users/anna')!.replace('Ann', 'Anna'));
  await older.openDB({ name: 'shop versions' }).put('users/anna', [1, first.version + 1]);
  await older.openDB({ name: 'shop versions' }).put('users/ben', [0, first.version + 2]);
  await older.close();

  disk = openDisk(folder);
  const documents = openDocuments('shop', disk);
  expect(documents.changedSince(first.version + 1)).toEqual([{ path: 'users/ben' }]);
  const users = records(documents);
  const found = (...where: NonNullable<Query['where']>) => users.readList('users', { where }).length;
  const all = () => [
    found(['name', '==', 'Anna']),
    found(['tags', 'array-contains', 'new'], ['home.city', '==', 'Bonn']),
    found(['constructor', '==', 1]),
    found(['toString', '!=', 1]),
  ];
  expect([all(), all()]).toEqual(Array(2).fill([1, 1, 1, 0]));
  await users.update('users/anna', { name: 'Ann', 'home.city': 'Köln' });
  expect(all()).toEqual([0, 0, 1, 0]);
  await disk.close();
});

it('keeps no long text in memory that searches ask about, and finds it by the whole of it', async () => {
  const disk = openDisk(folder);
  const documents = openDocuments('shop', disk);
  const orders = records(documents);
  const long = 'x'.repeat(900_000);
  for (const [id, status] of Object.entries({ a: long, b: 'y', c: 'x' })) await orders.replace(`orders/${id}`, { status });
  const found = (...where: NonNullable<Query['where']>) => orders.readList('orders', { where, orderBy: ['-status'] }).map(({ id }) => id);
  expect([found(), found(['status', '==', long]), found(['status', '==', long.slice(1)])]).toEqual([['b', 'a', 'c'], ['a'], []]);
  expect(JSON.stringify(documents.get('orders/a')!.pick!(['status'])).length).toBeLessThan(2000);
  await disk.close();
});

it('refuses a folder that another backend works on, until that one has ended', async () => {
  const script = `import { open } from 'lmdb'; open({ path: process.argv[1] }).get('x'); console.log('open'); setInterval(() => {}, 1000);`;
  const other = spawn(process.execPath, ['--input-type=module', '-e', script, folder]);
  await once(other.stdout, 'data');
  expect(() => openDisk(folder)).toThrow(`in use by another backend (process ${other.pid})`);
  other.kill('SIGKILL');
  await once(other, 'exit');
  await openDisk(folder).close();
});

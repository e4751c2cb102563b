import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { initializeApp } from 'firebase/app';
import * as sdk from 'firebase/storage';
import type { FileAccess } from '../access/access';
import { DatabaseError } from '../firestore/types';
import { serve, type Server } from '../server';
import { openFiles, type Files } from './files';

const BUCKET = 'demo.appspot.com';
const folder = mkdtempSync(join(tmpdir(), 'files-'));
const stored = () => readdirSync(join(folder, 'bytes'));
let server: Server;
let files: Files;
let storage: sdk.FirebaseStorage;
let address = '';

/** Everybody may do everything with small files outside "closed". */
const judge = (path: string, file: { size: number; contentType: string } | null) => {
  if (/^closed/.test(path) || (file && (file.size > 2_000_000 || file.contentType === 'text/closed'))) {
    throw new DatabaseError('PERMISSION_DENIED', 'No.');
  }
};
const access: FileAccess = {
  read: (_caller, path) => judge(path, null),
  write: (_caller, path, file) => judge(path, file),
  delete: (_caller, path) => judge(path, null),
  list: (_caller, path) => judge(path, null),
};
const open = () => (files = openFiles(folder, BUCKET, { address: '', access, verify: async () => null }));

beforeAll(async () => {
  open();
  server = await serve([['/v0/b/', (...request) => files.areas()[0][1](...request)]], { port: 0, app: null });
  address = `http://127.0.0.1:${server.port}`;
  storage = sdk.getStorage(initializeApp({ apiKey: 'local', projectId: 'demo', storageBucket: BUCKET }, 'files'));
  storage.maxOperationRetryTime = storage.maxUploadRetryTime = 3000;
  sdk.connectStorageEmulator(storage, '127.0.0.1', server.port);
});

afterAll(async () => {
  await server.stop();
  await files.close();
  rmSync(folder, { recursive: true });
});

const bytes = (size: number) => Uint8Array.from({ length: size }, (_, index) => (index * 7919) >> 5);
const content = async (path: string) => new Uint8Array(await sdk.getBytes(sdk.ref(storage, path)));

it.each(['media/../../evil', 'media/..', '%2F', ' a#b?c ', 'ü/🧀', 'x'.repeat(300)])(
  'stores a file named %j under a name of its own',
  async (path) => {
    await sdk.uploadBytes(sdk.ref(storage, path), bytes(10), { contentType: 'image/png', customMetadata: { a: '1' } });
    await files.close();
    open();
    expect(await content(path)).toEqual(bytes(10));
    expect(await sdk.getMetadata(sdk.ref(storage, path))).toMatchObject({
      fullPath: path,
      size: 10,
      contentType: 'image/png',
      customMetadata: { a: '1' },
    });
    await sdk.deleteObject(sdk.ref(storage, path));
    await expect(content(path)).rejects.toMatchObject({ code: 'storage/object-not-found' });
    expect(stored()).toEqual([]);
  },
);

it('keeps older addresses of a replaced file', async () => {
  const logo = sdk.ref(storage, 'branding/logo');
  await sdk.uploadString(logo, 'data:text/plain;base64,b2xk', 'data_url');
  const before = await sdk.getDownloadURL(logo);
  await sdk.uploadString(logo, 'new\r\n--not the end--');
  const after = await sdk.getDownloadURL(logo);
  expect(after).not.toBe(before);
  for (const url of [before, after]) expect(await (await fetch(url)).text()).toBe('new\r\n--not the end--');
  expect((await fetch(before.slice(0, -1))).status).toBe(403);
  expect(stored()).toHaveLength(1);
});

it('lists folders and files in pages', async () => {
  for (const path of ['list/a/1', 'list/a/2', 'list/b', 'list/c/1', 'list/d']) await files.put(path, bytes(1), 'image/png');
  const seen: string[] = [];
  let pageToken: string | undefined;
  do {
    const page: sdk.ListResult = await sdk.list(sdk.ref(storage, 'list'), { maxResults: 1, pageToken });
    seen.push(...[...page.items, ...page.prefixes].map(({ fullPath }) => fullPath));
    pageToken = page.nextPageToken;
  } while (pageToken);
  expect(seen).toEqual(['list/a', 'list/b', 'list/c', 'list/d']);
});

it.each([
  ['bytes=0-3', 206, 'abcd', 'bytes 0-3/10'],
  ['bytes=8-', 206, 'ij', 'bytes 8-9/10'],
  ['bytes=-2', 206, 'ij', 'bytes 8-9/10'],
  ['bytes=5-99', 206, 'fghij', 'bytes 5-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['bytes=0-1,3-4', 200, 'abcdefghij', null],
])('answers the range %s', async (range, status, text, contentRange) => {
  const url = address + (await files.put('media/sound', Buffer.from('abcdefghij'), 'audio/mpeg'));
  const response = await fetch(url, { headers: { range } });
  expect([response.status, await response.text(), response.headers.get('content-range')]).toEqual([status, text, contentRange]);
});

it.each([
  ['image/png', null],
  ['text/html', 'sandbox'],
  ['image/svg+xml', 'sandbox'],
  ['multipart/x-mixed-replace', 'sandbox'],
  ['image/png, text/html', 'sandbox'],
])('opens a file of type %s with its rights: %s', async (type, policy) => {
  const { headers } = await fetch(address + (await files.put('media/page', bytes(1), type)));
  expect([headers.get('content-security-policy'), headers.get('x-content-type-options')]).toEqual([policy, 'nosniff']);
});

it('asks the rules for the size and type that a file will have', async () => {
  await files.put('media/open', bytes(1), 'image/png');
  const [closed, open] = [sdk.ref(storage, 'closed/x'), sdk.ref(storage, 'media/open')];
  const refused = { code: 'storage/unauthorized' };
  await expect(sdk.uploadBytes(closed, bytes(1))).rejects.toMatchObject(refused);
  await expect(sdk.uploadBytes(open, bytes(2_000_001))).rejects.toMatchObject(refused);
  await expect(sdk.uploadBytesResumable(open, bytes(2_000_001))).rejects.toMatchObject(refused);
  await expect(sdk.updateMetadata(open, { contentType: 'text/closed' })).rejects.toMatchObject(refused);
  await expect(sdk.updateMetadata(open, { customMetadata: { notes: 'x'.repeat(9000) } })).rejects.toMatchObject({
    code: 'storage/unknown',
  });
  await expect(sdk.listAll(sdk.ref(storage, 'closed'))).rejects.toMatchObject(refused);
  expect(await content('media/open')).toEqual(bytes(1));
});

it('reads a head full of blanks as quickly as any other', async () => {
  const body = `--b\r\n\r\n{}\r\n--b\r\ncontent-type: image${' '.repeat(97_000)}png\r\n\r\nbytes\r\n--b--`;
  const headers = { 'x-goog-upload-protocol': 'multipart', 'content-type': 'multipart/related; boundary=b' };
  const begun = process.cpuUsage(); // a busy machine takes longer, but no more work
  expect((await fetch(`${address}/v0/b/${BUCKET}/o?name=media%2Fblank`, { method: 'POST', headers, body })).status).toBe(200);
  expect(process.cpuUsage(begun).user).toBeLessThan(1_000_000);
});

it('goes on with an upload after a restart, and forgets one that is left for a day', async () => {
  const send = (url: string, command: string, offset = 0, body = '') =>
    fetch(url, { method: 'POST', body, headers: { 'X-Goog-Upload-Command': command, 'X-Goog-Upload-Offset': String(offset) } });
  const start = async (path: string) => {
    const headers = { 'X-Goog-Upload-Protocol': 'resumable', 'X-Goog-Upload-Header-Content-Length': '6' };
    const answer = await fetch(`${address}/v0/b/${BUCKET}/o?name=${path}`, { method: 'POST', headers });
    return answer.headers.get('X-Goog-Upload-URL')!;
  };
  const restart = async () => {
    await files.close();
    open();
  };
  const url = await start('media/parts');
  await send(url, 'upload', 0, 'abcd');
  await restart();
  expect((await send(url, 'query')).headers.get('X-Goog-Upload-Size-Received')).toBe('4');
  expect((await send(url, 'upload', 5, 'f')).status).toBe(400);
  expect((await send(url, 'upload, finalize', 2, 'cd')).status).toBe(400);
  expect((await send(url, 'upload, finalize', 2, 'cdefg')).status).toBe(400);
  expect((await send(url, 'upload, finalize', 2, 'cdef')).headers.get('X-Goog-Upload-Status')).toBe('final');

  const left = await start('media/left');
  const before = stored().length;
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 25 * 3600_000 });
  await restart();
  await vi.waitFor(() => expect(stored()).toHaveLength(before - 1), 20_000);
  vi.useRealTimers();
  expect((await send(left, 'upload', 0, 'a')).status).toBe(404);
  expect(Buffer.from(await content('media/parts')).toString()).toBe('abcdef');
});

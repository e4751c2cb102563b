import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { Agent, request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { firestoreAreas } from './firestore/calls';
import { openDocuments } from './firestore/documents';
import { records } from './firestore/records';
import { serve, type Server } from './server';

const folder = mkdtempSync(join(tmpdir(), 'server-'));
const documents = openDocuments('shop');
const open = { get() {}, list() {}, write() {} };
const name = 'projects/shop/databases/(default)/documents';
const channel = '/google.firestore.v1.Firestore/Listen/channel?database=projects/shop/databases/(default)';
let server: Server;

beforeAll(async () => {
  writeFileSync(join(folder, 'index.html'), 'the app');
  writeFileSync(join(folder, 'main-ABCD1234.js'), 'plain');
  writeFileSync(join(folder, 'main-ABCD1234.js.br'), 'compressed');
  const verify = (token: string) => {
    if (token !== 'ann') throw new Error('forged');
    return { uid: token, token: {} };
  };
  server = await serve(firestoreAreas(new Map([['shop', { documents, access: open }]]), verify), { port: 0, app: folder });
});
afterAll(async () => {
  await server.stop();
  rmSync(folder, { recursive: true });
});

/** Sends the path as it is; `fetch` would tidy it up first. */
function ask(method: string, path: string, headers: Record<string, string> = {}, body = '', agent?: Agent) {
  return new Promise<{ status: number; headers: Record<string, unknown>; text: string }>((done, failed) => {
    const sent = request({ port: server.port, host: '127.0.0.1', method, path, headers, agent }, (response) => {
      let text = '';
      response
        .on('data', (part) => (text += part))
        .on('end', () => done({ status: response.statusCode!, headers: response.headers, text }));
    });
    sent.on('error', failed).end(body);
  });
}

const anyOf = (count: number) => {
  const values = Array.from({ length: count }, (_, n) => ({ integerValue: String(n) }));
  const where = { fieldFilter: { field: { fieldPath: 'n' }, op: 'IN', value: { arrayValue: { values } } } };
  return JSON.stringify({ structuredQuery: { from: [{ collectionId: 'log' }], where } });
};

test.each<[what: string, status: number, method: string, path: string, headers?: Record<string, string>, body?: string]>([
  ['a folder above the app', 404, 'GET', '/../../../../../../etc/passwd'],
  ['the same with encoded slashes', 400, 'GET', '/..%2f..%2f..%2f..%2f..%2f..%2fetc%2fpasswd'],
  ['an address that is no text', 400, 'GET', '/%ff'],
  ['a path cut by a zero', 400, 'GET', '/index.html%00.png'],
  ['a whole address in place of a path', 400, 'GET', 'http://elsewhere/'],
  ['a foreign name for this machine', 403, 'GET', '/', { host: 'rebound.example' }],
  ['a page of another site', 403, 'POST', `/v1/${name}:commit`, { origin: 'https://elsewhere.example' }, '{"writes":[]}'],
  ['broken JSON', 400, 'POST', `/v1/${name}:commit`, {}, '{"writes":['],
  ['writes that are none', 400, 'POST', `/v1/${name}:commit`, {}, '{"writes":[null]}'],
  ['a document outside the database', 400, 'POST', `/v1/${name}:batchGet`, {}, `{"documents":["${name}/a/../../b"]}`],
  ['an encoded slash in a name', 400, 'POST', `/v1/${name}/a%2Fb:runQuery`, {}, '{}'],
  ['an unknown database', 404, 'POST', '/v1/projects/other/databases/(default)/documents:batchGet', {}, '{}'],
  ['an unknown call', 501, 'POST', `/v1/${name}:constructor`, {}, '{}'],
  ['a huge body', 413, 'POST', `/v1/${name}:commit`, {}, 'x'.repeat(13_000_000)],
  ['a forged token', 401, 'POST', `/v1/${name}:batchGet`, { authorization: 'Bearer x.y.z' }, '{}'],
  ['a query with 500 alternatives', 400, 'POST', `/v1/${name}:runQuery`, {}, anyOf(500)],
  ['a channel that begins with a flood', 413, 'POST', channel, {}, 'x'.repeat(1_100_000)],
  ['a forgotten channel', 400, 'GET', `${channel}&SID=gone&RID=rpc`],
  ['messages without numbers', 400, 'POST', channel, {}, 'count=1&ofs=x'],
])('refuses %s', async (_what, status, method, path, headers, body) => {
  expect((await ask(method, path, headers, body)).status).toBe(status);
  expect(await ask('GET', '/')).toMatchObject({ status: 200, text: 'the app' });
});

test('sends the app compressed, and keeps only files whose name changes with them', async () => {
  const script = await ask('GET', '/main-ABCD1234.js', { 'accept-encoding': 'gzip, br' });
  expect(script.headers).toMatchObject({ 'content-encoding': 'br', 'cache-control': expect.stringContaining('immutable') });
  expect(script.text).toBe('compressed');
  expect((await ask('GET', '/main-ABCD1234.js')).text).toBe('plain');
  const start = await ask('GET', '/?source=home');
  expect(start.headers).toMatchObject({ 'cache-control': 'no-cache' });
  expect((await ask('GET', '/', { 'if-none-match': String(start.headers['etag']) })).status).toBe(304);
});

test('answers the next request on a connection whose last one was refused half read', async () => {
  const agent = new Agent({ keepAlive: true, maxSockets: 1 });
  const chunked = { 'transfer-encoding': 'chunked' };
  expect((await ask('POST', `/v1/${name}:commit`, chunked, 'x'.repeat(13_000_000), agent)).status).toBe(413);
  expect((await ask('GET', '/', {}, '', agent)).status).toBe(200);
  agent.destroy();
});

test('makes room for new pages where one person has most of them', async () => {
  const agent = new Agent({ keepAlive: true, maxSockets: 20 });
  const begin = async (form = 'count=0') => /"c","([^"]+)"/.exec((await ask('POST', channel, {}, form, agent)).text)![1];
  const signedIn = await begin(String(new URLSearchParams({ headers: 'Authorization: Bearer ann' })));
  const answers = request({ port: server.port, path: `${channel}&SID=${signedIn}&RID=rpc` }).on('error', () => {});
  await new Promise((begun) => answers.on('response', begun).end());
  const first = await begin();
  const others = await Promise.all(Array.from({ length: 2000 }, begin));
  const say = async (id: string) => (await ask('POST', `${channel}&SID=${id}`, {}, 'count=0', agent)).text;
  expect([await say(first), await say(others.at(-1)!)]).toEqual(['Unknown SID', expect.stringContaining('[0,0,0]')]);
  expect(await say(signedIn)).not.toBe('Unknown SID');
  answers.destroy();
  agent.destroy();
});

test('lets go of a channel whose messages pile up', async () => {
  const id = /"c","([^"]+)"/.exec((await ask('POST', channel, {}, 'count=0')).text)![1];
  const say = async (first: number, text: string) =>
    (await ask('POST', `${channel}&SID=${id}`, {}, `count=1&ofs=${first}&req0___data__=${text}`)).text;
  // The first message is missing, so none of these can be worked off.
  for (let first = 1; first < 7; first++) expect(await say(first, 'x'.repeat(19_900_000))).toContain('[0,0,0]');
  expect(await say(7, 'x')).toBe('Unknown SID');
});

test('gives a long answer in parts, whole and with others between them', async () => {
  const hand = records(documents);
  for (let n = 0; n < 40; n++) await hand.replace(`books/${n}`, { n, text: 'x'.repeat(900_000) });
  const read = (collectionId: string) =>
    ask('POST', `/v1/${name}:runQuery`, {}, JSON.stringify({ structuredQuery: { from: [{ collectionId }] } }));
  const answered: string[] = [];
  const [books, none] = await Promise.all(['books', 'none'].map((what) => read(what).finally(() => answered.push(what))));
  expect(answered).toEqual(['none', 'books']);
  const found = JSON.parse(books.text) as { document: { name: string } }[];
  expect(found.map(({ document }) => +document.name.split('/').at(-1)!).sort((a, b) => a - b)).toEqual(
    Array.from({ length: 40 }, (_, n) => n),
  );
  expect(JSON.parse(none.text)).toEqual([{ readTime: expect.any(String) }]);
});

test('sends a listener no more of a long list at once than he reads', async () => {
  const hand = records(documents);
  for (let n = 0; n < 8; n++) await hand.replace(`films/${n}`, { text: 'x'.repeat(900_000) });
  const query = { parent: name, structuredQuery: { from: [{ collectionId: 'films' }] } };
  const wanted = encodeURIComponent(JSON.stringify({ addTarget: { targetId: 2, query } }));
  const id = /"c","([^"]+)"/.exec((await ask('POST', channel, {}, `count=1&ofs=0&req0___data__=${wanted}`)).text)![1];
  const films: string[] = [];
  for (let known = 0; films.length < 8;) {
    const { text } = await ask('GET', `${channel}&SID=${id}&AID=${known}&CI=1`); // ends with what there is
    expect(text.length).toBeLessThan(3_000_000);
    films.push(...Array.from(text.matchAll(/documents\/films\/(\d)"/g), ([, film]) => film));
    known = Math.max(...Array.from(text.matchAll(/\[(\d+),\[/g), ([, number]) => +number));
  }
  expect(films).toEqual(['0', '1', '2', '3', '4', '5', '6', '7']);
});

test('takes messages of a channel in their order, however the requests arrive', async () => {
  const write = channel.replace('Listen', 'Write');
  const send = (address: string, first: number, ...numbers: number[]) => {
    const messages = numbers.map((n) => ({
      writes: [{ update: { name: `${name}/log/${n}`, fields: { n: { integerValue: String(n) } } } }],
    }));
    const form = new URLSearchParams({ count: String(messages.length), ofs: String(first) });
    messages.forEach((message, i) => form.set(`req${i}___data__`, JSON.stringify(message)));
    return ask('POST', address, {}, form.toString());
  };
  const order: string[] = [];
  const unwatch = documents.watch(({ changes }) => order.push(...changes.map(({ path }) => path)));
  // The first message only greets, and work begins once somebody waits for the answers.
  const [, id] = /"c","([^"]+)"/.exec((await send(write, 0, 0)).text)!;
  const answers = request({ port: server.port, path: `${write}&SID=${id}&RID=rpc` }).on('error', () => {});
  answers.end();
  await send(`${write}&SID=${id}`, 3, 3, 4);
  await send(`${write}&SID=${id}`, 1, 1);
  await send(`${write}&SID=${id}`, 1, 1, 2);
  await vi.waitFor(() => expect(order).toEqual([1, 2, 3, 4].map((n) => `log/${n}`)), 20_000);
  unwatch();
  answers.destroy();
});

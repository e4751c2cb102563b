import { randomUUID } from 'node:crypto';
import { open, stat, writeFile } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { HttpError, readJson } from '../http';
import { needRoom } from '../room';
import { blankDetails, changeDetails, UNKNOWN_TYPE, type Details } from './details';
import type { FileStore, StoredFile, Upload } from './store';

/** Asks the rules; throws when the caller may not put such a file there. */
export type Judge = (path: string, size: number, details: Details) => void;

const LONGEST_HEAD = 100_000;
/** Keeps the connection when we stop reading early, so that the refusal arrives. */
const chunks = (request: IncomingMessage): AsyncIterable<Buffer> => request.iterator({ destroyOnReturn: false });

/** The file and the words about it in one request. It is written as it arrives. */
export async function uploadWhole(store: FileStore, request: IncomingMessage, path: string, judge: Judge): Promise<StoredFile> {
  const boundary = /boundary="?([^";]+)/.exec(request.headers['content-type'] ?? '')?.[1];
  if (!boundary) throw new HttpError(400, 'The upload cannot be read.');
  const end = Buffer.from(`\r\n--${boundary}--`);
  const { about, type, rest, read } = await readHead(request, boundary);
  const size = Number(request.headers['content-length']) - read - end.length;
  if (!(size >= 0)) throw new HttpError(411, 'The length of the upload is missing.');
  const details = changeDetails(blankDetails(type), about);
  judge(path, size, details);

  const id = randomUUID();
  try {
    const received = await write(store, id, 0, size, withoutEnd(rest, chunks(request), end));
    if (received !== size) throw new HttpError(400, 'The upload is not complete.');
  } catch (error) {
    await store.discard(id);
    throw error;
  }
  return store.keep(path, id, size, details);
}

async function readHead(request: IncomingMessage, boundary: string) {
  let head = Buffer.alloc(0);
  for await (const chunk of chunks(request)) {
    head = Buffer.concat([head, chunk]);
    const first = head.indexOf('\r\n\r\n') + 4;
    const second = first > 3 ? head.indexOf('\r\n\r\n', first) + 4 : 0;
    if (second > 3) {
      const [text, part = ''] = head.toString('utf8', first, second).split(`\r\n--${boundary}`);
      const type = /^content-type:(.*)$/im.exec(part)?.[1].trim() ?? UNKNOWN_TYPE;
      return { about: readAbout(text), type, rest: head.subarray(second), read: second };
    }
    if (head.length > LONGEST_HEAD) break;
  }
  throw new HttpError(400, 'The upload cannot be read.');
}

function readAbout(text: string): Record<string, unknown> {
  try {
    const about: unknown = JSON.parse(text);
    if (about && typeof about === 'object') return about as Record<string, unknown>;
  } catch {
    // answered below
  }
  throw new HttpError(400, 'The upload cannot be read.');
}

/** The file may hold anything, the boundary too, so only the length tells where it ends. */
async function* withoutEnd(first: Buffer, more: AsyncIterable<Buffer>, end: Buffer): AsyncGenerator<Buffer> {
  let held = first;
  for await (const chunk of more) {
    held = Buffer.concat([held, chunk]);
    const ready = Math.max(0, held.length - end.length);
    yield held.subarray(0, ready);
    held = held.subarray(ready);
  }
  const ready = held.length - end.length;
  if (ready < 0 || !held.subarray(ready).equals(end)) throw new HttpError(400, 'The upload is not complete.');
  yield held.subarray(0, ready);
}

/** Writes on from an offset and answers the size then. What arrived stays, also when the connection ends. */
async function write(store: FileStore, id: string, offset: number, limit: number, bytes: AsyncIterable<Buffer>): Promise<number> {
  const file = await open(store.place(id), 'a', 0o600);
  let size = offset;
  try {
    await file.truncate(offset);
    for await (const chunk of bytes) {
      if (size + chunk.length > limit) throw new HttpError(400, 'The upload is larger than announced.');
      needRoom(store.place(id));
      await file.appendFile(chunk);
      size += chunk.length;
    }
    await file.datasync();
  } finally {
    await file.close();
  }
  return size;
}

/** Uploads in parts: announced, sent on from any offset that was reached, and ended by a last part. */
export class PartUploads {
  /** The request that writes to an upload, with its end. */
  private readonly busy = new Map<string, { request: IncomingMessage; done: Promise<unknown> }>();

  constructor(private readonly store: FileStore) {}

  async start(request: IncomingMessage, response: ServerResponse, path: string, judge: Judge): Promise<void> {
    const size = Number(request.headers['x-goog-upload-header-content-length'] ?? NaN);
    if (!Number.isSafeInteger(size) || size < 0) throw new HttpError(400, 'The length of the upload is missing.');
    const type = String(request.headers['x-goog-upload-header-content-type'] ?? UNKNOWN_TYPE);
    const details = changeDetails(blankDetails(type), await readJson(request, LONGEST_HEAD));
    judge(path, size, details);
    const upload: Upload = { id: randomUUID(), path, size, started: Date.now(), details, file: null };
    needRoom(this.store.place(''));
    await writeFile(this.store.place(upload.id), '');
    await this.store.saveUpload(upload);
    const address = new URL(request.url!, `http://${request.headers.host}`);
    address.searchParams.set('upload_id', upload.id);
    response.writeHead(200, { 'X-Goog-Upload-Status': 'active', 'X-Goog-Upload-URL': address.href }).end();
  }

  /** Answers the file once it is whole. */
  async go(request: IncomingMessage, response: ServerResponse, id: string, path: string, judge: Judge): Promise<StoredFile | null> {
    const command = String(request.headers['x-goog-upload-command'] ?? '');
    // A browser whose connection was cut sends the part again, perhaps before we noticed the cut.
    for (let other = this.busy.get(id); other; other = this.busy.get(id)) {
      other.request.destroy();
      await other.done;
    }
    const upload = this.store.upload(id);
    if (!upload || upload.path !== path) throw new HttpError(404, 'This upload is not known.');
    judge(path, upload.size, upload.details);
    const work = upload.file || command === 'query' ? Promise.resolve(upload.file) : this.receive(request, upload, command);
    const done = work.catch(() => null).finally(() => this.busy.delete(id));
    this.busy.set(id, { request, done });
    const file = await work;
    response.setHeader('X-Goog-Upload-Status', file ? 'final' : 'active');
    if (command === 'query') response.setHeader('X-Goog-Upload-Size-Received', file?.size ?? (await this.received(id)));
    return file;
  }

  private async receive(request: IncomingMessage, upload: Upload, command: string): Promise<StoredFile | null> {
    const offset = Number(request.headers['x-goog-upload-offset'] ?? NaN);
    if (!/^(upload|upload, ?finalize|finalize)$/.test(command) || !(offset >= 0) || offset > (await this.received(upload.id))) {
      throw new HttpError(400, 'This part does not continue the upload.');
    }
    const size = await write(this.store, upload.id, offset, upload.size, chunks(request));
    if (!command.endsWith('finalize')) return null;
    if (size !== upload.size) throw new HttpError(400, 'The upload is not complete.');
    return this.store.keep(upload.path, upload.id, size, upload.details, upload);
  }

  private async received(id: string): Promise<number> {
    return (await stat(this.store.place(id))).size;
  }
}

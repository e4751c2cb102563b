import type { IncomingMessage, ServerResponse } from 'node:http';
import type { FileAccess, FileFacts } from '../access/access';
import { errorBody } from '../firestore/errors';
import { DatabaseError, type Caller } from '../firestore/types';
import { HttpError, readJson, sendJson, type Area } from '../http';
import { KEEP_UPLOAD } from '../../src/records/media';
import { blankDetails, changeDetails } from './details';
import { dispositionOf, download } from './download';
import { FileStore, type StoredFile } from './store';
import { PartUploads, uploadWhole, type Judge } from './upload';

export interface Files {
  areas(): Area[];
  /** Stores a file without asking the rules. Answers its download address. */
  put(path: string, bytes: Uint8Array, type: string): Promise<string>;
  close(): Promise<void>;
}

interface Surroundings {
  /** The address under which browsers reach this backend, without a trailing slash. */
  address: string;
  access: FileAccess;
  verify(token: string | null): Promise<Caller>;
}

const LONGEST_LIST = 1000;

/** The files of one bucket, for the file half of the official SDK and for plain addresses in pages. */
export function openFiles(folder: string, bucket: string, surroundings: Surroundings): Files {
  const { access, verify } = surroundings;
  const store = new FileStore(folder);
  const parts = new PartUploads(store);

  async function answer(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    const [bucketName, o, name, ...more] = url.pathname.split('/').slice(3).map(decode);
    if (bucketName !== bucket || o !== 'o' || more.length) throw new HttpError(404, 'There is nothing here.');
    const { method } = request;
    const query = url.searchParams;
    const path = checkedPath(name || (method === 'POST' ? query.get('name') : null));
    const file = path ? store.find(path) : null;

    // whoever was given the address of a file may read it, signed in or not
    if (file && query.get('alt') === 'media' && file.tokens.includes(query.get('token') ?? '')) {
      return download(file, store.place(file.id), request, response);
    }
    const caller = await verify(/^(?:Firebase|Bearer) (.+)$/.exec(request.headers.authorization ?? '')?.[1] ?? null);
    const judge: Judge = (path, size, { contentType }) => access.write(caller, path, { size, contentType }, factsOf(store.find(path)));

    if (!path) {
      if (method !== 'GET') throw new HttpError(400, 'The name of the file is missing.');
      return sendJson(response, list(caller, query));
    }
    if (method === 'POST') return upload(request, response, query, path, judge);
    if (method === 'PATCH') return sendJson(response, shown(await describe(request, path, judge)));
    if (method === 'DELETE') {
      access.delete(caller, path, factsOf(file));
      if (!file) throw missing();
      await store.remove(path);
      return void response.writeHead(204).end();
    }
    if (method !== 'GET' && method !== 'HEAD') throw new HttpError(405, 'This cannot be done with a file.');
    if (query.get('token')) throw new HttpError(file ? 403 : 404, 'This address does not open a file.');
    access.read(caller, path, factsOf(file));
    if (!file) throw missing();
    if (query.get('alt') === 'media') return download(file, store.place(file.id), request, response);
    sendJson(response, shown(file));
  }

  function list(caller: Caller, query: URLSearchParams) {
    const prefix = query.get('prefix') ?? '';
    access.list(caller, prefix.replace(/\/$/, ''));
    const limit = Math.min(Number(query.get('maxResults')) || LONGEST_LIST, LONGEST_LIST);
    const { items, prefixes, next } = store.list(prefix, query.get('delimiter') ?? '', limit, query.get('pageToken') ?? '');
    return { prefixes, items: items.map((name) => ({ name, bucket })), nextPageToken: next };
  }

  async function upload(request: IncomingMessage, response: ServerResponse, query: URLSearchParams, path: string, judge: Judge) {
    const id = query.get('upload_id');
    const protocol = request.headers['x-goog-upload-protocol'];
    if (protocol === 'multipart') return sendJson(response, shown(await uploadWhole(store, request, path, judge)));
    if (id) {
      const whole = await parts.go(request, response, id, path, judge);
      return whole ? sendJson(response, shown(whole)) : void response.end();
    }
    if (protocol === 'resumable') return parts.start(request, response, path, judge);
    throw new HttpError(400, 'This kind of upload is not known.');
  }

  async function describe(request: IncomingMessage, path: string, judge: Judge): Promise<StoredFile> {
    const change = await readJson(request, 100_000);
    const file = store.find(path);
    judge(path, file?.size ?? 0, changeDetails(file?.details ?? blankDetails(''), change));
    const changed = await store.describe(path, (details) => changeDetails(details, change));
    if (!changed) throw missing();
    return changed;
  }

  const shown = (file: StoredFile) => ({
    name: file.path,
    bucket,
    generation: `${file.created}000`,
    metageneration: String(file.changes),
    contentType: file.details.contentType,
    timeCreated: new Date(file.created).toISOString(),
    updated: new Date(file.updated).toISOString(),
    storageClass: 'STANDARD',
    size: String(file.size),
    contentDisposition: dispositionOf(file),
    ...file.details.headers,
    ...(Object.keys(file.details.metadata).length && { metadata: file.details.metadata }),
    downloadTokens: file.tokens.join(','),
    etag: file.id,
  });

  return {
    areas: () => [['/v0/b/', (request, response, url) => answer(request, response, url).catch((error) => refuse(request, error))]],
    async put(path, bytes, type) {
      const { tokens } = await store.put(path, bytes, { ...blankDetails(type), headers: { cacheControl: KEEP_UPLOAD } });
      return `${surroundings.address}/v0/b/${bucket}/o/${encodeURIComponent(path)}?alt=media&token=${tokens[0]}`;
    },
    close: () => store.close(),
  };
}

const missing = () => new HttpError(404, 'There is no such file.');
const factsOf = (file: StoredFile | null): FileFacts | null => file && { size: file.size, contentType: file.details.contentType };

function refuse(request: IncomingMessage, error: unknown): void {
  if (request.errored) return;
  // a browser sees the refusal only once it could send everything
  request.resume();
  if (!(error instanceof DatabaseError)) throw error;
  const { code, message } = errorBody(error).error;
  throw new HttpError(code, message);
}

function decode(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    throw new HttpError(400, 'The address cannot be read.');
  }
}

function checkedPath(path: string | null): string | null {
  if (path && (Buffer.byteLength(path) > 1024 || /\p{Cc}/u.test(path))) throw new HttpError(400, 'A file cannot have this name.');
  return path;
}

import { type Area, type Handler, HttpError, readJson, sendJson, sendParts } from '../http';
import { inTurns } from '../turns';
import { channelArea } from './channel';
import { errorBody } from './errors';
import { ListenStream } from './listen';
import { parseField, toDocumentPath, toName, toPath, toTime } from './paths';
import { pacing, type Steps } from './steps';
import {
  type Access,
  type Caller,
  DatabaseError,
  type Documents,
  type Fields,
  type StoredDocument,
  type StructuredQuery,
  type Value,
} from './types';
import { toDouble, valueAt } from './values';
import { wireText } from './wire-text';
import { commit, WriteStream } from './write';

export interface Database {
  documents: Documents;
  access: Access;
}

/** Everything the SDK asks of the databases: by project id, with the caller read from the sign-in token. */
export function firestoreAreas(databases: ReadonlyMap<string, Database>, verify: (token: string) => Caller | Promise<Caller>): Area[] {
  const find = (name: string): Database => {
    const project = /^projects\/([^/]+)\/databases\/\(default\)(?:$|\/)/.exec(name)?.[1];
    const database = project === undefined ? undefined : databases.get(project);
    if (!database) throw new DatabaseError('NOT_FOUND', `There is no database "${name}".`);
    return database;
  };

  const identify = async (authorization: string | undefined): Promise<Caller> => {
    if (!authorization) return null;
    try {
      return await verify(authorization.replace(/^Bearer +/i, ''));
    } catch {
      throw new DatabaseError('UNAUTHENTICATED', 'The sign-in token is not valid or has expired.');
    }
  };

  const channels = channelArea('/google.firestore.v1.Firestore/', async (channel, service, name, authorization) => {
    const { documents, access } = find(name);
    const caller = await identify(authorization);
    if (caller) channel.owner = caller.uid;
    if (caller && typeof caller.token['exp'] === 'number') channel.expires = caller.token['exp'] * 1000;
    if (service === 'Listen') return new ListenStream(channel, documents, access, caller);
    if (service === 'Write') return new WriteStream(channel, documents, access, caller);
    throw new DatabaseError('UNIMPLEMENTED', `"${service}" is not offered here.`);
  });

  const call: Handler = async (request, response, url) => {
    try {
      const [name, method] = splitAddress(url);
      const read = Object.hasOwn(READS, method) ? READS[method] : undefined;
      if (request.method !== 'POST' || !(read || method === 'commit'))
        throw new DatabaseError('UNIMPLEMENTED', 'This call is not offered here.');
      const { documents, access } = find(name);
      const caller = await identify(request.headers.authorization);
      const body = await readJson(request, caller ? LONGEST_BODY : LONGEST_QUESTION);
      if (!read) return sendJson(response, await commit(documents, access, caller, body['writes']));
      const answer = read(documents, access, caller, body, toPath(documents.project, name));
      await sendParts(response, inTurns(caller?.uid, '', answer));
    } catch (error) {
      if (error instanceof HttpError || response.headersSent) throw error;
      const body = errorBody(error);
      sendJson(response, body, body.error.code);
    }
  };

  return [channels, ['/v1/projects/', call]];
}

/** "/v1/projects/p/databases/(default)/documents/users/anna:runQuery" is the name of a document and a method. */
function splitAddress(url: URL): [name: string, method: string] {
  const colon = url.pathname.lastIndexOf(':');
  const parts = url.pathname.slice('/v1/'.length, colon < 0 ? undefined : colon).split('/');
  try {
    const name = parts.map(decodeURIComponent);
    if (!name.some((part) => part.includes('/'))) return [name.join('/'), colon < 0 ? '' : url.pathname.slice(colon + 1)];
  } catch {
    // refused below
  }
  throw new DatabaseError('INVALID_ARGUMENT', 'The address cannot be read.');
}

/** The SDK asks for one at a time. */
const MOST_DOCUMENTS = 10;
/** A transaction of the app moves a record or two. Visitors write nothing this way. */
const LONGEST_BODY = 4_000_000;
const LONGEST_QUESTION = 100_000;

/** Characters of a long answer that are put together at a time. */
const PART = 1_000_000;

type Read = (
  documents: Documents,
  access: Access,
  caller: Caller,
  body: Record<string, unknown>,
  parent: string,
) => Steps<void, string | void>;

/** What only reads says its answer in parts: it may look at thousands of documents. */
const READS: Record<string, Read> = {
  *batchGet(documents, access, caller, body) {
    const readTime = toTime(documents.version);
    const names = body['documents'];
    if (!Array.isArray(names) || names.length > MOST_DOCUMENTS)
      throw new DatabaseError('INVALID_ARGUMENT', `A request names up to ${MOST_DOCUMENTS} documents.`);
    const found = names.map((name: string) => {
      const path = toDocumentPath(documents.project, name);
      access.get(caller, path);
      const document = documents.get(path);
      return document ? { found: toWire(documents, document), readTime } : { missing: name, readTime };
    });
    yield JSON.stringify(found);
  },

  *runQuery(documents, access, caller, body, parent) {
    const readTime = toTime(documents.version);
    const result = yield* select(documents, access, caller, parent, body['structuredQuery']);
    let text = '[';
    for (const document of result) {
      if (text.length > PART) {
        yield text;
        text = '';
      }
      const comma = document === result[0] ? '' : ',';
      text += `${comma}{"document":${wireText(document, toName(documents.project, document.path))},"readTime":"${readTime}"}`;
    }
    yield result.length ? `${text}]` : JSON.stringify([{ readTime }]);
  },

  *runAggregationQuery(documents, access, caller, body, parent) {
    const { structuredQuery, aggregations = [] } = (body['structuredAggregationQuery'] ?? {}) as {
      structuredQuery?: unknown;
      aggregations?: Aggregation[];
    };
    if (aggregations.length > 5) throw new DatabaseError('INVALID_ARGUMENT', 'A query has at most 5 aggregations.');
    const result = yield* select(documents, access, caller, parent, structuredQuery);
    const aggregateFields: Fields = {};
    for (const entry of aggregations) aggregateFields[entry.alias] = yield* aggregate(entry, result);
    yield JSON.stringify([{ result: { aggregateFields }, readTime: toTime(documents.version) }]);
  },
};

function* select(documents: Documents, access: Access, caller: Caller, parent: string, query: unknown): Steps<StoredDocument[]> {
  if (!query || typeof query !== 'object') throw new DatabaseError('INVALID_ARGUMENT', 'The query is missing.');
  access.list(caller, parent, query as StructuredQuery);
  return yield* documents.search(parent, query as StructuredQuery);
}

interface Aggregation {
  alias: string;
  count?: { upTo?: string };
  sum?: { field: { fieldPath: string } };
  avg?: { field: { fieldPath: string } };
}

function* aggregate({ count, sum, avg }: Aggregation, documents: StoredDocument[]): Steps<Value> {
  if (count) return { integerValue: String(Math.min(documents.length, Number(count.upTo ?? Infinity))) };
  const field = parseField((sum ?? avg)?.field.fieldPath ?? '');
  const pause = pacing();
  let [total, numbers, whole] = [0, 0, true];
  for (const document of documents) {
    yield* pause();
    const value = valueAt(document.fields, field) ?? {};
    if (!('integerValue' in value || 'doubleValue' in value)) continue;
    numbers++;
    whole &&= 'integerValue' in value;
    total += Number('integerValue' in value ? value.integerValue : value.doubleValue);
  }
  if (avg) return numbers ? toDouble(total / numbers) : { nullValue: 'NULL_VALUE' };
  return whole && Number.isSafeInteger(total) ? { integerValue: String(total) } : toDouble(total);
}

function toWire(documents: Documents, { path, fields, created, updated }: StoredDocument) {
  return { name: toName(documents.project, path), fields, createTime: toTime(created), updateTime: toTime(updated) };
}

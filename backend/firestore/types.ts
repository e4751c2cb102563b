import type { Steps } from './steps';

/**
 * The messages of the database's protocol, as far as the backend reads them.
 * Documents keep their fields exactly as they were received, so every type survives.
 */
export type Value =
  | { nullValue: null | 'NULL_VALUE' }
  | { booleanValue: boolean }
  | { integerValue: string }
  | { doubleValue: number | 'NaN' | 'Infinity' | '-Infinity' | '-0' }
  | { timestampValue: string }
  | { stringValue: string }
  | { bytesValue: string }
  | { referenceValue: string }
  | { geoPointValue: { latitude?: number; longitude?: number } }
  | { arrayValue: { values?: Value[] } }
  | { mapValue: { fields?: Fields } };

export type Fields = Record<string, Value>;

/** Letters of a text by which a search finds it, unless it asks for a longer one. Whole, the long ones of thousands of documents would fill the memory. */
export const SEARCHED = 300;

/** `path` is relative to the database, for example "users/anna/cart/1". Versions are microseconds since 1970 and never go back. */
export interface StoredDocument {
  path: string;
  fields: Fields;
  created: number;
  updated: number;
  /** The fields as they lie on the disk, for who needs no more than their text. */
  text?: string;
  /**
   * Holds at least the named fields, as far as there are any: a search through thousands of documents needs no others. Of a text longer than
   * `SEARCHED` it holds the beginning.
   */
  pick?(names: readonly string[]): Fields;
  /** Keeps the fields while the disk gets new ones. */
  pin?(): void;
}

export interface Precondition {
  exists?: boolean;
  updateTime?: string;
}

export interface FieldTransform {
  fieldPath: string;
  increment?: Value;
  setToServerValue?: 'REQUEST_TIME';
  appendMissingElements?: { values?: Value[] };
  removeAllFromArray?: { values?: Value[] };
}

/** What a query looks at: the document, or only the fields that it asks about. */
export type Searched = Pick<StoredDocument, 'path' | 'fields'>;

/** One write as it arrives; names are full ("projects/p/databases/(default)/documents/users/anna"). */
export interface Write {
  update?: { name: string; fields?: Fields };
  updateMask?: { fieldPaths?: string[] };
  updateTransforms?: FieldTransform[];
  delete?: string;
  verify?: string;
  currentDocument?: Precondition;
}

export interface WriteResult {
  updateTime?: string;
  transformResults?: Value[];
}

interface FieldReference {
  fieldPath: string;
}

export interface Filter {
  fieldFilter?: { field: FieldReference; op: string; value: Value };
  unaryFilter?: { field: FieldReference; op: string };
  compositeFilter?: { op: 'AND' | 'OR'; filters: Filter[] };
}

export interface Cursor {
  values?: Value[];
  before?: boolean;
}

export interface StructuredQuery {
  from?: { collectionId: string; allDescendants?: boolean }[];
  where?: Filter;
  orderBy?: { field: FieldReference; direction?: 'ASCENDING' | 'DESCENDING' }[];
  limit?: number;
  offset?: number;
  startAt?: Cursor;
  endAt?: Cursor;
}

/** One accepted commit: what each document was before and is after. Told to listeners and jobs once it is durable. */
export interface Commit {
  version: number;
  changes: DocumentChange[];
}

export interface DocumentChange {
  path: string;
  before?: StoredDocument;
  after?: StoredDocument;
}

export type Status =
  | 'INVALID_ARGUMENT'
  | 'NOT_FOUND'
  | 'ALREADY_EXISTS'
  | 'PERMISSION_DENIED'
  | 'FAILED_PRECONDITION'
  | 'ABORTED'
  | 'UNAUTHENTICATED'
  | 'UNIMPLEMENTED'
  | 'INTERNAL'
  | 'UNAVAILABLE';

/** A refusal that the caller is told about. */
export class DatabaseError extends Error {
  constructor(
    readonly status: Status,
    message: string,
    /** For the developer: which lines of the rules refused what. */
    readonly reason?: () => string,
  ) {
    super(message);
  }
}

/** Who asks: null when signed out. `token` holds the claims of the verified sign-in token. */
export type Caller = { uid: string; token: Record<string, unknown> } | null;

/** The access rules over one database; each method throws a PERMISSION_DENIED error or returns. */
export interface Access {
  get(caller: Caller, path: string): void;
  list(caller: Caller, parent: string, query: StructuredQuery): void;
  /** One write inside a batch: the state before, the whole document after. `after` is null for a delete. */
  write(
    caller: Caller,
    path: string,
    before: StoredDocument | undefined,
    after: Fields | null,
    batch: ReadonlyMap<string, Fields | null>,
  ): void;
}

/** One database of one project, in memory and on disk. */
export interface Documents {
  readonly project: string;
  /** The version of the newest commit. */
  readonly version: number;
  get(path: string): StoredDocument | undefined;
  all(): Iterable<StoredDocument>;
  query(parent: string, query: StructuredQuery): StoredDocument[];
  /** The same with pauses, in which others can be answered. */
  search(parent: string, query: StructuredQuery): Steps<StoredDocument[]>;
  /** Applies all writes or none, resolves when they are durable. `judge` is called for each write before preconditions are looked at. */
  commit(
    writes: Write[],
    judge?: (path: string, before: StoredDocument | undefined, after: Fields | null, batch: ReadonlyMap<string, Fields | null>) => void,
  ): Promise<{ version: number; results: WriteResult[] }>;
  /** Tells every commit, in order. */
  watch(listener: (commit: Commit) => void): () => void;
  /** What changed after a version, deletes included; null when that is no longer known. */
  changedSince(version: number): DocumentChange[] | null;
}

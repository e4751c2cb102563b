import { applyWrite, checkPrecondition } from './apply-write';
import { Collection } from './collection';
import { idOf, parentOf, toDocumentPath, toTime } from './paths';
import { readyQuery } from './query';
import { atOnce, pacing, type Steps } from './steps';
import {
  DatabaseError,
  SEARCHED,
  type Commit,
  type DocumentChange,
  type Documents,
  type Fields,
  type Searched,
  type StoredDocument,
  type StructuredQuery,
  type Write,
  type WriteResult,
} from './types';
import { checkFields } from './values';

/** The trace of a deleted document: a client that comes back must be told. */
export interface Deletion {
  path: string;
  deleted: number;
}

/** Where the documents of all projects survive. */
export interface Disk {
  read(project: string): Iterable<StoredDocument>;
  /** All or nothing; resolves when it is safe. */
  write(project: string, entries: (StoredDocument | Deletion)[]): Promise<void>;
  /** The newest first. Also of documents that were written again since. */
  deletions(project: string): Iterable<Deletion>;
  /** Drops the traces up to a version. */
  forget(project: string, version: number): void;
  /** A written document without its fields in memory. */
  saved?(project: string, document: StoredDocument): StoredDocument;
}

type Judge = Parameters<Documents['commit']>[1];
interface Waiting {
  writes: Write[];
  judge: Judge;
  resolve(answer: { version: number; results: WriteResult[] }): void;
  reject(error: unknown): void;
}
type Prepared = Waiting & Commit & { results: WriteResult[] };

/** Traces of deletes are kept for 30 days; a client that slept longer reads everything anew. */
const REMEMBERED = 30 * 24 * 3600 * 1e6;

/** Of the work that its documents are: some large ones, or hundreds as the app has them. */
const LARGEST_COMMIT = 4_000_000;
/** Letters of what a commit replaces or deletes: all of it is read, and kept until everybody has been told. */
const MOST_REPLACED = 10_000_000;

/** Milliseconds after which whoever only reads is answered in between. */
const TURN = 20;

/** Nothing survives it. */
function noDisk(): Disk {
  const deletions: Deletion[] = [];
  return {
    read: () => [],
    write: async (_, entries) => {
      for (const entry of entries) if ('deleted' in entry) deletions.unshift(entry);
    },
    deletions: () => deletions,
    forget() {},
  };
}

/** Opens one project's database. Without a disk it lives in memory only, which also works in a browser's tests. */
export function openDocuments(project: string, disk = noDisk(), watchQueries?: (query: StructuredQuery) => void): Documents {
  return new StoredDocuments(project, disk, watchQueries);
}

class StoredDocuments implements Documents {
  version = 0;
  /** Documents by the path of their collection, and the paths of the collections by name. */
  private readonly collections = new Map<string, Collection>();
  private readonly groups = new Map<string, Set<string>>();
  private readonly listeners = new Set<(commit: Commit) => void>();
  private waiting: Waiting[] = [];
  private working = false;
  /** What commits that are not yet durable have changed. Only the commits behind them see it. */
  private ahead: Map<string, StoredDocument | undefined> | null = null;

  constructor(
    readonly project: string,
    private readonly disk: Disk,
    private readonly watchQueries?: (query: StructuredQuery) => void,
  ) {
    for (const document of disk.read(project)) {
      this.put(document);
      this.version = Math.max(this.version, document.updated);
    }
    for (const { deleted } of disk.deletions(project)) {
      this.version = Math.max(this.version, deleted);
      break;
    }
    disk.forget(project, this.version - REMEMBERED);
  }

  get(path: string): StoredDocument | undefined {
    return this.ahead?.has(path) ? this.ahead.get(path) : this.collections.get(parentOf(path))?.get(path);
  }

  *all(): Iterable<StoredDocument> {
    for (const documents of this.collections.values()) yield* documents.values();
  }

  query(parent: string, query: StructuredQuery): StoredDocument[] {
    return atOnce(this.search(parent, query));
  }

  *search(parent: string, query: StructuredQuery): Steps<StoredDocument[]> {
    const ready = readyQuery(parent, query);
    this.watchQueries?.(query);
    const matching = new Map<string, Searched & { document: StoredDocument }>();
    const whole = asksLong(query);
    const look = (document: StoredDocument) => {
      const fields = (!whole && document.pick?.(ready.names)) || document.fields;
      const asked = { document, path: document.path, fields };
      if (ready.matches(asked)) matching.set(document.path, ready.sortable(asked));
    };
    const paths = query.from?.[0].allDescendants
      ? (this.groups.get(ready.collectionId) ?? [])
      : [parent ? `${parent}/${ready.collectionId}` : ready.collectionId];
    const { version } = this;
    const pause = pacing();
    for (const path of paths) {
      const collection = this.collections.get(path);
      if (!collection) continue;
      for (const document of yield* collection.candidates(ready, pause)) {
        yield* pause();
        look(document);
      }
    }
    // What has changed in the pauses counts as it is now.
    for (const { path, after } of this.changedSince(version) ?? []) {
      matching.delete(path);
      if (after) look(after);
    }
    return ready.cut([...matching.values()]).map(({ document }) => document);
  }

  commit(writes: Write[], judge?: Judge): Promise<{ version: number; results: WriteResult[] }> {
    return new Promise((resolve, reject) => {
      this.waiting.push({ writes, judge, resolve, reject });
      if (!this.working) void this.work();
    });
  }

  watch(listener: (commit: Commit) => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  changedSince(version: number): DocumentChange[] | null {
    // A version from the future: the data has been replaced by an older copy.
    if (version > this.version || version < this.version - REMEMBERED) return null;
    if (version === this.version) return [];
    const changes: DocumentChange[] = [];
    for (const documents of this.collections.values()) {
      for (const document of documents.values()) if (document.updated > version) changes.push({ path: document.path, after: document });
    }
    const gone = new Set<string>();
    for (const { path, deleted } of this.disk.deletions(this.project)) {
      if (deleted <= version) break;
      if (!this.get(path)) gone.add(path);
    }
    return [...changes, ...Array.from(gone, (path) => ({ path }))];
  }

  /** Works off the waiting commits. Those that arrive while the disk is busy share its next run. */
  private async work(): Promise<void> {
    this.working = true;
    while (this.waiting.length) {
      const end = performance.now() + TURN;
      const commits = this.prepare(end);
      if (performance.now() > end) await new Promise((done) => setTimeout(done));
      const entries = new Map(
        commits.flatMap(({ version, changes }) => changes.map(({ path, after }) => [path, after ?? { path, deleted: version }])),
      );
      try {
        if (entries.size) await this.disk.write(this.project, [...entries.values()]);
      } catch (error) {
        console.error('The documents could not be written.', error);
        for (const { reject } of commits) reject(new DatabaseError('UNAVAILABLE', 'The database cannot write at present.'));
        continue;
      }
      for (const commit of commits) this.publish(commit);
    }
    this.working = false;
  }

  /** Judges and computes each commit on top of those before it, until its turn is over; a refused one leaves no trace. */
  private prepare(end: number): Prepared[] {
    const commits: Prepared[] = [];
    let version = this.version;
    this.ahead = new Map();
    for (let request; performance.now() < end && (request = this.waiting.shift());) {
      try {
        const next = Math.max(Date.now() * 1000, version + 1);
        const { results, changes } = this.apply(request, next);
        if (changes.length) version = next;
        for (const { path, after } of changes) this.ahead.set(path, after);
        commits.push({ ...request, version, changes, results });
      } catch (error) {
        request.reject(error);
      }
    }
    this.ahead = null;
    return commits;
  }

  private apply({ writes, judge }: Waiting, version: number): { results: WriteResult[]; changes: DocumentChange[] } {
    const batch = new Map<string, StoredDocument | undefined>();
    const fields = new Map<string, Fields | null>();
    const results: WriteResult[] = [];
    let [work, replaced] = [0, 0];
    const steps = writes.map((write) => {
      const [name, ...more] = [write.update?.name, write.delete, write.verify].filter((one) => one !== undefined);
      if (!name || more.length) throw new DatabaseError('INVALID_ARGUMENT', 'A write names exactly one document.');
      const path = toDocumentPath(this.project, name);
      const before = batch.has(path) ? batch.get(path) : this.get(path);
      if (write.verify) {
        results.push({});
        return { write, path, before, after: null };
      }
      replaced += before?.text?.length ?? 0;
      if (judge && replaced > MOST_REPLACED) throw new DatabaseError('INVALID_ARGUMENT', 'A commit replaces too much at once.');
      const { after, answers } = applyWrite(write, before, version);
      if (after) work += checkFields(after);
      // The same large document may be written many times. The server's own work is not judged, and knows what it does.
      if (judge && work > LARGEST_COMMIT) throw new DatabaseError('INVALID_ARGUMENT', 'The documents of a commit are too large.');
      const document = after ? withFields(path, before, after, version) : undefined;
      batch.set(path, document);
      fields.set(path, after);
      results.push({
        ...(document && { updateTime: toTime(document.updated) }),
        ...(answers.length && { transformResults: answers }),
      });
      return { write, path, before, after };
    });
    // Rules come before conditions, so that nobody learns from an answer whether a hidden document exists.
    if (judge) for (const { write, path, before, after } of steps) if (!write.verify) judge(path, before, after, fields);
    for (const { write, path, before } of steps) checkPrecondition(write.currentDocument, path, before);

    // The disk will forget the old fields, while listeners still ask about them.
    for (const { before } of steps) before?.pin?.();
    const changes = [...batch].map(([path, after]) => ({ path, before: this.get(path), after }));
    return { results, changes: changes.filter(({ before, after }) => before !== after) };
  }

  private publish({ version, changes, results, resolve }: Prepared): void {
    this.version = version;
    for (const { path, after } of changes) {
      if (after) {
        this.put(this.disk.saved?.(this.project, after) ?? after);
      } else {
        this.remove(path);
      }
    }
    if (changes.length) {
      for (const listener of [...this.listeners]) {
        try {
          listener({ version, changes });
        } catch (error) {
          // One listener's fault must not keep the others, or the writer, from their news.
          console.error('A listener failed.', error);
        }
      }
    }
    resolve({ version, results });
  }

  private put(document: StoredDocument): void {
    const path = parentOf(document.path);
    let collection = this.collections.get(path);
    if (!collection) {
      this.collections.set(path, (collection = new Collection()));
      const id = idOf(path);
      this.groups.set(id, (this.groups.get(id) ?? new Set()).add(path));
    }
    collection.set(document.path, document);
  }

  private remove(document: string): void {
    const path = parentOf(document);
    const collection = this.collections.get(path);
    if (collection?.delete(document) && !collection.size) {
      this.collections.delete(path);
      this.groups.get(idOf(path))?.delete(path);
    }
  }
}

/** Whether a search names a text that is longer than what documents hold ready for it. */
const asksLong = (part: unknown): boolean =>
  typeof part === 'string' ? part.length > SEARCHED : typeof part === 'object' && !!part && Object.values(part).some(asksLong);

/** A write that changes nothing leaves the document, and its version, as they were. */
function withFields(path: string, before: StoredDocument | undefined, fields: Fields, version: number): StoredDocument {
  if (before && JSON.stringify(before.fields) === JSON.stringify(fields)) return before;
  return { path, fields, created: before?.created ?? version, updated: version };
}

import type { ReadyQuery } from './query';
import type { Steps } from './steps';
import { SEARCHED, type StoredDocument, type Value } from './types';
import { valueAt } from './values';

/** Fewer documents are looked through as quickly. */
const MANY = 200;
/** A collection keeps the indexes that were used last: whoever asks about ever new fields fills no memory. */
const MOST = 5;
/** A search uses no more indexes than that: each that is missing takes a look at every document. */
const AT_ONCE = 3;

/** The same for all values that a search calls equal. Long texts, times, lists and the like have none, and are searched without an index. */
function indexKey(value: Value | undefined): string | number | boolean | undefined {
  if (!value) return undefined;
  if ('stringValue' in value) return value.stringValue.length > SEARCHED ? undefined : value.stringValue;
  if ('integerValue' in value) return Number(value.integerValue);
  if ('doubleValue' in value) return Number(value.doubleValue);
  return 'booleanValue' in value ? value.booleanValue : undefined;
}

/** Tells which documents hold a value in one field. Each document is either unread or stands at its value. */
class Index {
  /** Paths by key. */
  private readonly places = new Map<unknown, Set<string>>();

  constructor(
    readonly field: string,
    /** Paths of what has been written since the last search for the field. The next one reads it, so that no write has to. */
    readonly unread: Set<string>,
  ) {}

  with(key: unknown): ReadonlySet<string> {
    return this.places.get(key) ?? new Set();
  }

  /** Reads all `names` at once, since the search asks for the others next. */
  add(document: StoredDocument, names: readonly string[]): void {
    this.unread.delete(document.path);
    const key = this.keyIn(document, names);
    if (key !== undefined) this.places.set(key, (this.places.get(key) ?? new Set()).add(document.path));
  }

  remove(document: StoredDocument): void {
    if (this.unread.delete(document.path)) return;
    const key = this.keyIn(document, [this.field]);
    const paths = this.places.get(key);
    if (paths?.delete(document.path) && !paths.size) this.places.delete(key);
  }

  private keyIn(document: StoredDocument, names: readonly string[]) {
    return indexKey(valueAt(document.pick?.(names) ?? document.fields, [this.field]));
  }
}

/** The documents of one collection by their paths. In a large one a search for a value looks only at those that hold it. */
export class Collection extends Map<string, StoredDocument> {
  private indexes: Index[] = [];

  override set(path: string, document: StoredDocument): this {
    this.leaveIndexes(path);
    for (const { unread } of this.indexes) unread.add(path);
    return super.set(path, document);
  }

  override delete(path: string): boolean {
    this.leaveIndexes(path);
    return super.delete(path);
  }

  private leaveIndexes(path: string): void {
    const document = this.get(path);
    if (document) for (const index of this.indexes) index.remove(document);
  }

  /** All documents that a query can find, and maybe others. What is written in the pauses may be missing. */
  *candidates({ equal, names }: ReadyQuery, pause: () => Steps<void>): Steps<Iterable<StoredDocument>> {
    if (this.size < MANY) return this.values();
    const wanted = equal.map(([field, value]) => ({ field, key: indexKey(value) })).filter(({ key }) => key !== undefined);
    const found: ReadonlySet<string>[] = [];
    for (const { field, key } of wanted.slice(0, AT_ONCE)) {
      const index = this.indexOf(field);
      for (const path of index.unread) {
        yield* pause();
        const document = this.get(path); // it may have gone in the pause
        if (document) index.add(document, names);
      }
      found.push(index.with(key));
    }
    const [fewest] = found.sort((a, b) => a.size - b.size);
    return fewest ? [...fewest].flatMap((path) => this.get(path) ?? []) : this.values();
  }

  private indexOf(field: string): Index {
    const index = this.indexes.find((one) => one.field === field) ?? new Index(field, new Set(this.keys()));
    this.indexes = [...this.indexes.filter((one) => one !== index), index].slice(-MOST);
    return index;
  }
}

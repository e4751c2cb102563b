import { isBlock } from '../../../records/kind';
import { changesOf, mergedEntries, same } from '../../../rules/same';

/** A record as it stood when somebody pressed the button, and the stored copy that it was made from. */
interface Taken<T> {
  record: T;
  stored: T;
}

/**
 * What somebody types, beside the copy that was stored last. News from elsewhere replaces only fields that nobody touched here; a list is one
 * field, unless its entries have ids. What arrives while a write runs, or when it is refused and taken back, doesn't touch the form.
 */
export class Draft<T extends object> {
  /** The form. It stays the same object, so that a page may hold it while a dialog is open. */
  readonly record: T;
  private stored: T;
  private given: Partial<T> = {};
  private writing = false;
  /** What came while a write ran. */
  private news: T | null = null;

  constructor(blank: T) {
    this.record = structuredClone(blank);
    this.stored = blank;
  }

  /** What differs from the stored record. */
  get changes(): Partial<T> {
    return changesOf(this.record, this.stored);
  }

  /** Whether somebody has written something. Whoever has emptied his field again has not. */
  get changed(): boolean {
    const typed = changesOf(this.record, { ...this.stored, ...this.given });
    return Object.entries(typed).some(([field, value]) => value || Reflect.get(this.stored, field));
  }

  /** The stored record as it is by now. */
  follow(stored: T): void {
    if (this.writing) {
      this.news = stored;
      return;
    }
    takeOver(this.record, this.stored, stored);
    this.stored = stored;
  }

  /** The app fills in these fields by itself: they are stored with the rest, but nobody loses them. */
  preset(fields: Partial<T>): void {
    const before = { ...this.stored, ...this.given };
    takeOver(this.record, before, { ...before, ...fields });
    this.given = { ...this.given, ...structuredClone(fields) };
  }

  take(): Taken<T> {
    return { record: structuredClone(this.record), stored: this.stored };
  }

  /** Stores what was taken. `write` may complete the record first, which the form takes over, and then asks for the fields that differ. */
  async write({ record, stored }: Taken<T>, write: (record: T, changes: () => Partial<T>) => Promise<unknown>): Promise<void> {
    const typed = structuredClone(record);
    const changes = () => changesOf(record, stored);
    let refused = true;
    this.writing = true;
    try {
      await write(record, changes);
      refused = false;
    } finally {
      this.writing = false;
      takeOver(this.record, typed, record);
      if (!refused) this.stored = { ...this.stored, ...structuredClone(changes()) };
      const { news } = this;
      this.news = null;
      // The echo of a refused write is no news: these fields arrive once more as they are stored.
      const echoed = Object.fromEntries(Object.keys(changes()).map((field) => [field, Reflect.get(this.stored, field)]));
      if (news) this.follow(refused ? { ...news, ...echoed } : news);
    }
  }
}

/** Brings a changed record into the form, but for the fields that were changed there, also those of a block within it. */
function takeOver<T extends object>(form: T, before: T, now: T): void {
  for (const field of Object.keys({ ...before, ...now }) as (keyof T)[]) {
    const [typed, was, is] = [form[field], before[field], now[field]];
    if (isBlock(typed) && isBlock(was) && isBlock(is)) takeOver(typed, was, is);
    else if (same(typed, was) && !same(typed, is)) {
      if (field in now) form[field] = structuredClone(is);
      else delete form[field];
    } else if (!same(was, is)) {
      form[field] = (mergedEntries(typed, was, structuredClone(is)) as typeof typed | null) ?? typed;
    }
  }
}

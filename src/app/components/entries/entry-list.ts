import { followedPlace } from '../../../rules/same';

export interface EntryAnswer<E> {
  role: string;
  data: E;
}

/** What the rows of a list do with its entries. */
export interface Entries<E> {
  readonly list: E[];
  add(): Promise<void>;
  edit(place: number): Promise<void>;
  remove(place: number): void | Promise<void>;
}

/** A list inside a record, held in a field of the page. A modal edits one entry; nothing is stored before the record is. */
export class EntryList<E> implements Entries<E> {
  constructor(
    private readonly entries: () => E[],
    private readonly open: (entry?: E) => Promise<EntryAnswer<E> | undefined>,
    private readonly changed: (answer: EntryAnswer<E>) => unknown,
  ) {}

  get list(): E[] {
    return this.entries();
  }

  async add(): Promise<void> {
    const answer = await this.open();
    if (!answer || answer.role === 'delete') return;
    this.list.push(answer.data);
    await this.changed(answer);
  }

  async edit(place: number): Promise<void> {
    const entry = this.list[place];
    const before = structuredClone(this.list);
    const answer = await this.open(entry);
    if (!answer) return;
    const { list } = this;
    const now = list.includes(entry) ? list.indexOf(entry) : followedPlace(place, before, list); // the modal may have been open for long
    const entries = answer.role === 'delete' ? [] : [answer.data];
    if (now < 0) list.push(...entries);
    else list.splice(now, 1, ...entries);
    await this.changed(answer);
  }

  remove(place: number): void {
    const [data] = this.list.splice(place, 1);
    this.changed({ role: 'delete', data });
  }
}

/** `open` shows the modal of one entry, or of a new one without it, and answers "delete" or what the entry has become. */
export const entryList = <E>(
  entries: () => E[],
  open: (entry?: E) => Promise<EntryAnswer<E> | undefined>,
  changed: (answer: EntryAnswer<E>) => unknown = () => {},
): EntryList<E> => new EntryList(entries, open, changed);

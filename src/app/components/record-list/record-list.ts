import { inject } from '@angular/core';
import type { Params } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';

import { type RecordKind, titleOf } from '../../../records/kind';
import type { Query, Stored } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { Database } from '../../services/database/database.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { Success, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft, STAYS } from '../../services/unsaved/unsaved.service';
import { moveItem } from '../sortable/sortable.component';
import { whileShown } from '../while-shown';

type ContainerKind = Pick<RecordKind<Stored>, 'path' | 'list'> & { title: string };

export interface ListDiffers<T> {
  /** Records that a service holds already, in its own order; null until they arrive. The list reads none. */
  held?: () => T[] | null;
  /** A list of some records only, such as the forms of one type. Asked each time the list is read; `readAnew` follows a change. */
  where?: () => Query['where'];
  /** Query parameters for the editor of a new record. */
  addWith?: () => Params;
  /** The order follows from something else: no row can be dragged. */
  fixed?: boolean;
  /**
   * Shows the records of one container, chosen from a dialog: those that name it in this field, or in one of several. The bar for it opens once
   * there are containers.
   */
  filter?: { field: (keyof T & string) | readonly (keyof T & string)[]; kind: ContainerKind; label: string; header: string; all: string };
  /** Edits a record, or a new one without it, in place of the editor's own screen. */
  open?: (record?: T) => unknown;
  /** The question before an editor opens; null asks nothing. "Edit product?" when absent. */
  askEdit?: string | [heading: string, question: string] | null;
  /** A question before a new order is saved; none when absent. */
  askOrder?: [header: string, message: string, action: string];
  /** Said after a new order was saved. */
  reordered?: Success;
}

/** The staff list of a kind, held in a field of the page: live rows by `index`, drag, save, edit. */
export class RecordList<T extends Stored> {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly once = oneAtATime();
  private records: T[] | null = null;
  /** Kinds without an `index` have no order of their own. */
  private readonly ordered: boolean;
  /** The ids in the order that rows were dragged into, until it is saved. */
  private order: (string | null)[] | null = null;
  /** The records that came last, in that order. */
  private placed: { from: T[]; list: T[] } | null = null;
  /** The container whose records are shown; null shows all. */
  container: string | null = null;
  containers: Stored[] = [];
  /** The bar that names the container is open; closing it keeps the choice. */
  filtering = false;
  private readonly read: () => void;

  constructor(
    readonly kind: RecordKind<T>,
    readonly differs: ListDiffers<T>,
  ) {
    this.ordered = 'index' in kind.blank();
    guardDraft(() => this.dragged);
    this.read = whileShown(() => {
      const reading = new Subscription();
      if (!differs.held) reading.add(this.readRecords());
      reading.add(this.readContainers());
      return reading;
    });
  }

  /** The rows were dragged and the new order is not saved yet. */
  get dragged(): boolean {
    return !!this.order;
  }

  /** Null until the first answer. */
  get all(): T[] | null {
    const from = this.differs.held ? this.differs.held() : this.records;
    if (!this.order || !from) return from;
    if (this.placed?.from !== from) this.placed = { from, list: placedLike(this.order, from) };
    return this.placed.list;
  }

  /** All rows of the chosen container. */
  get shown(): T[] {
    const { filter } = this.differs;
    const records = this.all ?? [];
    if (!filter || this.container === null) return records;
    const fields = [filter.field].flat() as (keyof T)[];
    return records.filter((record) => fields.some((field) => record[field] === this.container));
  }

  get movable(): boolean {
    return this.ordered && !this.differs.fixed && this.shown.length > 1;
  }

  get containerName(): string {
    const { filter } = this.differs;
    const chosen = this.containers.find(({ id }) => id === this.container);
    return filter && chosen ? titleOf(chosen, filter.kind) : 'Select';
  }

  readAnew(): void {
    this.records = this.order = null;
    this.read();
  }

  add(): void {
    if (this.differs.open) this.differs.open();
    else void this.nav.navigateForward(`/${this.kind.editor}/add`, { queryParams: this.differs.addWith?.(), info: STAYS });
  }

  async edit(record: T): Promise<void> {
    if (this.differs.open) return void this.differs.open(record);
    const { askEdit = `Edit ${this.kind.noun}?` } = this.differs;
    const [heading, question] = typeof askEdit === 'string' ? ['Edit', askEdit] : (askEdit ?? []);
    if (!heading || (await this.ui.confirm(heading, question ?? null, 'Edit')))
      void this.nav.navigateForward(`/${this.kind.editor}/${record.id}`, { info: STAYS });
  }

  async chooseContainer(): Promise<void> {
    const { filter } = this.differs;
    if (!filter) return;
    const options = this.containers.map((container) => ({ value: container.id ?? '', label: titleOf(container, filter.kind) }));
    const picked = await this.ui.choose(filter.header, [...options, { value: '', label: filter.all }], this.container ?? '', 'Search');
    if (picked === null) return;
    // The order holds for the rows on show: those of another container would be saved in its place.
    if (this.dragged) await this.saveOrder();
    if (!this.dragged) this.container = picked || null;
  }

  move({ detail }: { detail: { from: number; to: number; complete(data?: boolean): unknown } }): void {
    detail.complete(false); // Angular moves the row, the kit must not
    if (detail.from === detail.to) return;
    const all = [...(this.all ?? [])];
    const rows = [...this.shown];
    const places = rows.map((row) => all.indexOf(row));
    moveItem(rows, detail.from, detail.to);
    places.forEach((place, index) => (all[place] = rows[index]));
    this.order = all.map(({ id }) => id);
    this.placed = null;
  }

  async saveOrder(): Promise<void> {
    const { askOrder: ask, reordered = null } = this.differs;
    if (ask && !(await this.ui.confirm(...ask))) return;
    const write = () => this.ui.report(this.database.saveOrder(this.kind.path, this.shown), reordered);
    if (await this.once(write)) this.order = null;
  }

  private readRecords(): Subscription {
    return this.database
      .liveList<T>(this.kind.path, { where: this.differs.where?.() })
      .subscribe((found) => (this.records = byIndex(found)));
  }

  private readContainers(): Subscription | undefined {
    const { filter } = this.differs;
    return filter && this.database.liveList(filter.kind.path).subscribe((containers) => (this.containers = byIndex(containers)));
  }
}

/** What is new stands last. */
const placedLike = <T extends Stored>(order: (string | null)[], records: T[]): T[] => {
  const places = new Map(order.map((id, place) => [id, place]));
  const placeOf = ({ id }: T) => places.get(id) ?? places.size;
  return [...records].sort((one, other) => placeOf(one) - placeOf(other));
};

export const recordList = <T extends Stored>(kind: RecordKind<T>, differs: ListDiffers<T> = {}): RecordList<T> =>
  new RecordList(kind, differs);

import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { completed, RecordKind, titleOf } from '../../../records/kind';
import type { Stored } from '../../../records/stored';
import { homeWarning } from '../../../rules/home-route';
import { oneAtATime } from '../../services/one-at-a-time';
import { ThemeService } from '../../services/theme/theme.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';
import { type Success, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { titleCase } from '../pipes/capitals';
import { whileShown } from '../while-shown';
import { Draft } from './draft';
import { documents, RecordStore } from './store';

type Question = string | [heading: string, question: string];

export interface EditorDiffers<T> {
  /** Instead of "Add Product" and "Edit Product". */
  title?: string;
  /** What the title calls the record, where the questions use a shorter word, or where it depends on the record. */
  titled?: string | (() => string);
  /** Where the back button leads without a history; the kind's list when absent. */
  back?: string;
  /** The questions, or their headings too; one may have to look something up. */
  ask?: Partial<Record<'add' | 'edit' | 'delete', Question | ((record: T) => Promise<Question>)>>;
  canAdd?: (record: T) => boolean;
  canSave?: (record: T) => boolean;
  /** Before the write: tidy the record, create what it refers to. The id is the one that it will have. */
  prepare?: (record: T, act: 'add' | 'edit', id: string) => unknown;
  /** After the write, over the list. */
  after?: (record: T, id: string, act: 'add' | 'edit') => unknown;
  /** Staff may store what is on the form once more, under its name with this ending. */
  copy?: { ending: string; ask?: [heading: string, question: string]; done?: Success };
  store?: RecordStore<T>;
}

/** The "add, or an id" screen, held in a field of the page. The form follows the stored record; a deleted one leaves it as it is. */
export class RecordEditor<T extends Stored> {
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly theme = inject(ThemeService);
  private readonly store: RecordStore<T>;
  /** Reads the stored record anew. */
  private readonly follow: () => void;
  private id: string | null;
  /** Of the record that is stored next. It stays until then: a second try after a lost answer makes no second record. */
  private newId: string;
  private readonly draft: Draft<T>;
  /** The stored record has arrived, or there is none to wait for. */
  ready: boolean;
  /** The address names no record. */
  missing = false;
  private finished = false;
  private readonly once = oneAtATime();

  constructor(
    readonly kind: RecordKind<T>,
    private readonly differs: EditorDiffers<T>,
  ) {
    const [address = 'add'] = Object.values(inject(ActivatedRoute).snapshot.params) as string[];
    this.id = address === 'add' ? null : address;
    this.ready = this.id === null;
    this.draft = new Draft(kind.blank());
    this.store = differs.store ?? documents(kind);
    this.newId = this.store.newId();
    guardDraft(() => !this.finished && this.changed);
    this.follow = whileShown(() =>
      this.id === null
        ? undefined
        : this.store.live(this.id).subscribe((stored) => {
            if (stored) this.draft.follow(completed(kind.blank(), stored));
            this.ready ||= stored !== null;
            this.missing = !this.ready;
          }),
    );
  }

  /** The form; the same object as long as the page lives. */
  get record(): T {
    return this.draft.record;
  }

  /** Fields of a new record that the app fills in by itself, unless somebody was quicker. */
  preset(fields: Partial<T>): void {
    this.draft.preset(fields);
  }

  get mode(): 'add' | 'edit' {
    return this.id === null ? 'add' : 'edit';
  }

  /** Whether something is not saved yet. */
  get changed(): boolean {
    return this.draft.changed;
  }

  get title(): string {
    const { title, titled = this.kind.noun } = this.differs;
    return title ?? titleCase(`${this.mode} ${typeof titled === 'string' ? titled : titled()}`);
  }

  get back(): string {
    return this.differs.back ?? this.kind.list;
  }

  get allowed(): boolean {
    return this.ready && (this.differs[this.mode === 'add' ? 'canAdd' : 'canSave']?.(this.record) ?? true);
  }

  add(): Promise<void> {
    return this.finish('add', 'Add');
  }

  save(): Promise<void> {
    return this.finish('edit', 'Edit');
  }

  delete(): Promise<void> {
    return this.finish('delete', 'Delete');
  }

  /** Stores a new record and stays on the form, for a next step that needs its id. Null when the write was refused. */
  async keep(): Promise<string | null> {
    if (this.id !== null) return this.id;
    if (!(await this.once(() => this.write('add', this.draft.take())))) return null;
    this.record.id = this.id = this.newId;
    this.newId = this.store.newId();
    this.follow();
    return this.id;
  }

  /** Stores the changes of an existing record and stays on the form, for what cannot wait until somebody saves. */
  async saveNow(): Promise<void> {
    await this.once(() => this.write('edit', this.draft.take()));
  }

  get copies(): boolean {
    return !!this.differs.copy && this.mode === 'edit';
  }

  /** The stored record stays as it is, whatever was typed. */
  async duplicate(): Promise<void> {
    const { ending = '', ask, done = null } = this.differs.copy ?? {};
    await this.once(async () => {
      const { record } = this.draft.take();
      if (ask && !(await this.ui.confirm(...ask, 'Duplicate'))) return;
      const copy = { ...record, id: this.newId, [this.kind.title]: titleOf(record, this.kind) + ending };
      const adding = this.ui.busyIfSlow(this.store.add(this.newId, copy));
      if (await this.ui.report(adding, done)) await this.leave();
    });
  }

  private async finish(act: 'add' | 'edit' | 'delete', verb: string): Promise<void> {
    const ask = this.differs.ask?.[act] ?? `${verb} ${this.kind.noun}?`;
    await this.once(async () => {
      const taken = this.draft.take();
      const asked = typeof ask === 'function' ? await ask(taken.record) : ask;
      const [heading, question] = typeof asked === 'string' ? [verb, asked] : asked;
      const warning = act === 'delete' ? homeWarning(this.theme, this.id) : '';
      if (!(await this.ui.confirm(heading, question + warning, verb))) return;
      if (!(await this.write(act, taken))) return; // refused: the form stays as it is
      await this.leave();
      const id = this.id ?? this.newId;
      if (act !== 'delete') await this.differs.after?.({ ...taken.record, id }, id, act);
    });
  }

  /** This ends the page, so no form needs a reset. */
  private async leave(): Promise<void> {
    this.finished = true;
    await this.nav.navigateBack(`/${this.kind.list}`);
  }

  private write(act: 'add' | 'edit' | 'delete', taken: ReturnType<Draft<T>['take']>): Promise<boolean> {
    const id = this.id ?? this.newId;
    const work = async (record: T, changes: () => Partial<T>) => {
      if (act === 'delete') return this.store.remove(id);
      await this.differs.prepare?.(record, act, id);
      return act === 'add' ? this.store.add(id, { ...record, id }) : this.store.save(id, changes());
    };
    return this.ui.report(this.ui.busyIfSlow(this.draft.write(taken, work)));
  }
}

export const recordEditor = <T extends Stored>(kind: RecordKind<T>, differs: EditorDiffers<T> = {}): RecordEditor<T> =>
  new RecordEditor(kind, differs);

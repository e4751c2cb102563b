import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap } from 'rxjs';

import { type CustomerNote, customerNotesPath, newNote, type NoteWriter } from '../../../records/customer-note';
import { newFormItem } from '../../../records/form-item';
import type { NoteCollection } from '../../../records/note-collection';
import { completion, mayChangeNote, readNote } from '../../../rules/notes';
import { showAs } from '../../../rules/time';
import { datePicker } from '../../components/filling/helpers';
import { Draft } from '../../components/record-editor/draft';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { hasPage } from '../../services/has-page';
import { NoteCollectionsService } from '../../services/noteCollections/noteCollections.service';
import { NotesService } from '../../services/noteCollections/notes.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';
import { type Action, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

const MODES = {
  add: { icon: 'add-circle', button: 'add-circle', label: 'Add' },
  edit: { icon: 'brush', button: 'save', label: 'Save' },
  view: { icon: 'albums', button: 'settings', label: 'Actions' },
} as const;

/** One note, of whoever is signed in or of the customer whom staff have open: both sides read, write and tick it off here. */
@Component({ standalone: false, templateUrl: './notes-crud.page.html', styleUrl: './notes-crud.page.scss' })
export class NotesCrudPage {
  private readonly auth = inject(AuthService);
  private readonly notes = inject(NotesService);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  readonly collections = inject(NoteCollectionsService);
  private readonly once = oneAtATime();

  private readonly segments = inject(Router).url.split(/[/?]/);
  private readonly params = inject(ActivatedRoute).snapshot.params as { uid: string; cid?: string };
  readonly operator: NoteWriter = this.segments.includes('controls') ? 'staff' : 'customer';
  private readonly initialMode = this.segments.includes('add') ? 'add' : 'edit';
  mode: keyof typeof MODES = this.initialMode === 'add' ? 'add' : 'view';
  readonly modes = MODES;

  /** Who has opened the page: nobody else sees the note, or stores it under his own name. */
  reader = this.auth.uid;
  private readonly draft: Draft<CustomerNote>;
  /** The stored text that its reader has seen last. */
  private seen: string | null = null;
  private left = false;
  private readonly recurs = hasPage('addnoterecurring/:uid');

  constructor() {
    const [database, details] = [inject(Database), inject(UserDetailService)];
    this.draft = new Draft(readNote(newNote(this.operator, this.params.cid ?? null, new Date())));
    guardDraft(() => this.mode !== 'view' && !this.left && this.draft.changed);
    whileShown(() =>
      this.auth.account
        .pipe(
          switchMap(() => {
            this.reader ??= this.auth.uid;
            if (this.initialMode === 'edit' && !this.note.id) this.open(details.editNote);
            const { id } = this.note;
            return id && this.mine ? database.live<CustomerNote>(`${customerNotesPath(this.owner)}/${id}`) : of(null);
          }),
        )
        .subscribe((stored) => stored && this.follow(stored)),
    );
  }

  private open(handed: UserDetailService['editNote']): void {
    if (handed?.uid === this.owner) this.follow(handed.note);
    else void this.leave(); // the address alone names no note
  }

  private follow(note: CustomerNote): void {
    const stored = readNote(note);
    this.draft.follow(stored);
    if (this.note.note === stored.note) this.seen = stored.note;
  }

  get mine(): boolean {
    return !!this.reader && this.reader === this.auth.uid;
  }

  /** The customer whose notes these are. What the address says counts for staff alone. */
  private get owner(): string {
    return (this.operator === 'staff' ? this.params.uid : this.reader) ?? '';
  }

  get note(): CustomerNote {
    return this.draft.record;
  }

  get collection(): NoteCollection | null {
    return this.collections.noteCollections.find(({ id }) => id === this.note.collection) ?? null;
  }

  get mayChange(): boolean {
    return mayChangeNote(this.note, this.operator, this.auth.staff);
  }

  get dateFormat(): string {
    return this.collection?.dateSelector || 'DD/MM/YYYY';
  }

  get date(): string {
    return this.note.date ? showAs(this.note.date, this.dateFormat) : '';
  }

  async press(): Promise<void> {
    if (this.mode === 'view') return this.offerActions();
    await this.once(() => (this.mode === 'add' ? this.add() : this.save()));
  }

  private async add(): Promise<void> {
    if (await this.notes.add(this.owner, this.note, this.collection)) await this.leave();
  }

  private async save(): Promise<void> {
    const { record, stored } = this.draft.take();
    // Customer and coach may write into the same text at once.
    const isReplaced = stored.note !== this.seen && stored.note !== record.note;
    const question = `Meanwhile this text has been stored:\n\n${stored.note ?? ''}`;
    if (isReplaced && !(await this.ui.confirm('Changed', question, 'Replace'))) return;
    if (await this.notes.save(this.owner, record, stored)) this.mode = 'view';
  }

  /** A new note is ticked off on the form alone. */
  async toggleComplete(): Promise<void> {
    if (this.mode === 'add') Object.assign(this.note, completion(this.note, new Date()));
    else await this.once(() => this.notes.toggleComplete(this.owner, this.note, this.collection));
  }

  private async offerActions(): Promise<void> {
    const { note, owner, collection, notes, operator } = this;
    const reviews = collection?.showReviews;
    const open = !note.archived;
    const own = operator === 'customer'; // these pages show what belongs to whoever is signed in
    const actions: (Action & { offered: unknown })[] = [
      { text: 'Edit', icon: 'brush', offered: open, run: () => (this.mode = this.initialMode) },
      { text: 'Move', icon: 'move', offered: open, run: () => this.leaveAfter(notes.move(owner, [note])) },
      { text: 'Add Review', icon: 'apps', offered: open && reviews, run: () => notes.addReview(owner, note) },
      { text: 'Clear Reviews', icon: 'remove-circle', offered: open && reviews, run: () => notes.clearReviews(owner, note) },
      {
        text: 'Recurrance',
        icon: 'repeat',
        offered: own && this.recurs && collection?.showRecurringLink,
        run: () => this.nav.navigateForward(`/addnoterecurring/${owner}/${note.id}`),
      },
      {
        text: 'Logs',
        icon: 'timer',
        offered: own && collection?.showAssociatedSequenceCompletionsLink,
        run: () => this.nav.navigateForward(`/mysequencecompletions/note/${note.id}`),
      },
      { text: 'Delete', icon: 'trash', danger: true, offered: true, run: () => this.leaveAfter(notes.remove(owner, note)) },
    ];
    if (this.mayChange)
      await this.ui.actions(
        'Actions',
        actions.filter(({ offered }) => offered),
      );
  }

  private async leaveAfter(work: Promise<boolean>): Promise<void> {
    if (await work) await this.leave();
  }

  private async leave(): Promise<void> {
    this.left = true;
    const list = this.operator === 'staff' ? `/controls/users/${this.params.uid}` : '/mynotes';
    if (!(await this.nav.pop())) await this.nav.navigateBack(list, { replaceUrl: true });
  }

  async addImage(): Promise<void> {
    const url = await (this.operator === 'staff' ? this.pickers.media('image') : this.pickers.myImage());
    if (url) this.note.imageUrls.push(url);
  }

  async pickDate(): Promise<void> {
    const settings = { picker_format: this.dateFormat, min: '1900', max: '2100' };
    const configurations = Object.entries(settings).map(([key, value]) => ({ key, value }));
    const item = { ...newFormItem(null), value: this.note.date?.toISOString() ?? null, configurations };
    const picked = await this.overlays.openPopover(datePicker, { item });
    if (picked) this.note.date = picked.data ? new Date(picked.data) : null;
  }
}

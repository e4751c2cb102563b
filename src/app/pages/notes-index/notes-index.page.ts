import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { combineLatest, map, of, tap } from 'rxjs';

import { type CustomerNote, customerNotesPath, type NoteWriter } from '../../../records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { brief } from '../../../rules/glance';
import { isFull, noNotesText, noteQuery, readNote } from '../../../rules/notes';
import { show, showAs } from '../../../rules/time';
import { type Latest, latest } from '../../components/latest/latest';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { hasPage } from '../../services/has-page';
import { NotesService } from '../../services/noteCollections/notes.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** The customer's notes of one collection, or of all: his own, or those that staff keep for him. */
@Component({ standalone: false, templateUrl: './notes-index.page.html' })
export class NotesIndexPage {
  readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  private readonly service = inject(NotesService);
  private readonly details = inject(UserDetailService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  private readonly address = inject(Router).url.split('?')[0];
  readonly writer: NoteWriter = this.address.startsWith('/mynotes') ? 'customer' : 'staff';
  readonly archived = this.address.endsWith('/archived');
  private readonly recurs = hasPage('myrecurringnotes');
  collection: NoteCollection | null = null;
  readonly list: Latest<CustomerNote>;
  readonly brief = brief;

  constructor() {
    const database = inject(Database);
    const { cid } = inject(ActivatedRoute).snapshot.params as { cid?: string };
    const chosen = cid ? database.live<NoteCollection>(`${NOTE_COLLECTION.path}/${cid}`) : of(null);
    this.list = latest<CustomerNote>(
      combineLatest([this.auth.account, chosen.pipe(tap((collection) => (this.collection = collection)))]).pipe(
        map(([uid, collection]) => (uid ? { path: customerNotesPath(uid), ...noteQuery(collection, this.writer, this.archived) } : null)),
      ),
      (found) => found.map(readNote),
    );
  }

  get notes(): CustomerNote[] | null {
    return this.list.records;
  }

  get none(): string {
    return noNotesText(this.collection, this.archived);
  }

  /** Once it is known for whom, and to which collection. */
  get adds(): boolean {
    return this.writer === 'customer' && !this.archived && this.notes !== null;
  }

  /** When it was archived, the date that its writer has chosen, or when it was written: what the collection shows. */
  dateOf(note: CustomerNote): string {
    const { showDate, showAddedTime, dateDisplay } = this.collection ?? {};
    const write = (time: Date | null) => (time && dateDisplay ? showAs(time, dateDisplay) : show(time, 'short'));
    if (note.archived) return this.archived && note.archivedAt ? `Archived: ${write(note.archivedAt)}` : '';
    return showDate ? write(note.date) : showAddedTime ? write(note.addedAt) : '';
  }

  hand(note: CustomerNote): void {
    if (this.auth.uid) this.details.editNote = { uid: this.auth.uid, note };
  }

  review(note: CustomerNote): Promise<boolean> {
    return this.service.addReview(this.uid, note);
  }

  toggleComplete(note: CustomerNote): Promise<boolean> {
    return this.service.toggleComplete(this.uid, note, this.collection);
  }

  toggleArchived(note: CustomerNote): Promise<boolean> {
    return this.service.archive(this.uid, [note], !note.archived);
  }

  private get ofCollection(): string {
    return this.collection?.id ? `/${this.collection.id}` : '';
  }

  get addRoute(): string {
    return `/note/${this.uid}/add${this.ofCollection}`;
  }

  async addNote(): Promise<void> {
    const { collection } = this;
    const listed = this.notes?.length ?? 0;
    const add = () => void this.nav.navigateForward(this.addRoute);
    const recurring = () => void this.nav.navigateForward(`/myrecurringnotes${this.ofCollection}`);
    if (isFull(collection, listed)) {
      const kind = collection?.noteType ? `${collection.noteType}s` : 'notes';
      await this.ui.presentAlert('Reached Limit', null, `You can only add ${collection?.limit} ${kind}`);
    } else if (collection?.showRecurringLink && this.recurs) {
      await this.ui.actions('Actions', [
        { text: 'Add', icon: 'add-circle', run: add },
        { text: 'Recurrances', icon: 'repeat', run: recurring },
      ]);
    } else add();
  }

  async options(): Promise<void> {
    const { collection, archived } = this;
    const notes = this.notes ?? [];
    const several = notes.length > 1;
    if (!several && !isFull(collection, notes.length) && !collection?.showArchived && !collection?.showRecurringLink) return;
    const options: Record<string, { offered: unknown; run: () => unknown }> = {
      Archived: { offered: collection?.showArchived && !archived, run: () => this.nav.navigateForward(`${this.address}/archived`) },
      'Show More': { offered: collection?.showArchived && archived, run: () => this.list.showMore() },
      Analysis: { offered: collection?.analysisUrls?.length, run: () => this.ui.analysisLaunch(collection?.analysisUrls ?? []) },
      Reorder: { offered: collection?.orderBy === 'index' && several, run: () => this.reorder(notes) },
      'Move All': { offered: !archived && notes.length, run: () => this.service.move(this.uid, notes) },
      'Archive All': { offered: collection?.showArchived && !archived && several, run: () => this.archiveAll(notes) },
    };
    const offered = Object.keys(options).filter((text) => options[text].offered);
    if (!offered.length) return;
    const chosen = await this.ui.ask('Options', null, ['Cancel', ...offered], 'Select utility options.');
    await options[chosen ?? '']?.run();
  }

  private get uid(): string {
    return this.auth.uid ?? '';
  }

  private async reorder(notes: CustomerNote[]): Promise<void> {
    const load = () => import('../notes-index-reorder/notes-index-reorder.page').then((file) => file.NotesIndexReorderPage);
    await this.overlays.openModal(load, { notes });
  }

  private async archiveAll(notes: CustomerNote[]): Promise<void> {
    if (await this.ui.confirm('Archive', 'Archive all notes?', 'Archive')) await this.service.archive(this.uid, notes, true);
  }
}

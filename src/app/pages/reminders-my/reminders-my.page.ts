import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { of, switchMap } from 'rxjs';

import { completed } from '../../../records/kind';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { blankReminder, type Reminder, remindersPath, REPEATS } from '../../../records/reminder';
import { show } from '../../../rules/time';
import { textIn } from '../../../rules/untrusted';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What the customer wants to be reminded of, or his recurring notes: all, or those of one collection. */
@Component({
  standalone: false,
  template: `
    <app-customer-page
      [heading]="reminders ? 'My Reminders' : 'Recurring'"
      [name]="noteCollection?.name ?? null"
      [icon]="reminders ? 'notifications' : 'list'"
      [back]="ncid ? 'myrecurringnotes' : null"
      tabs
      [loading]="!activeReminders"
      utilityIcon="add-circle"
      utilityLabel="Add"
      [utilityRoute]="addRoute"
    >
      <app-card-list>
        @for (it of activeReminders | inSteps; track it.id) {
          <app-record-card [icon]="it.noteTemplate ? 'list' : 'notifications'" [title]="name(it)" [line]="when(it)" (open)="display(it)" />
        } @empty {
          <app-notice-card message="Add the first one." [route]="addRoute" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class RemindersMyPage {
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  readonly reminders = !inject(Router).url.startsWith('/myrecurringnotes');
  readonly ncid = inject(ActivatedRoute).snapshot.paramMap.get('ncid');
  noteCollection: NoteCollection | null = null;
  /** Null until the first answer. */
  activeReminders: Reminder[] | null = null;

  constructor() {
    const [database, signIn] = [inject(Database), inject(SignInService)];
    if (this.ncid) {
      const reading = database.read<NoteCollection>(`${NOTE_COLLECTION.path}/${this.ncid}`);
      void inject(UiFeedbackService).report(reading.then((collection) => (this.noteCollection = collection)));
    }
    const reminders = (uid: string) => database.liveList<Reminder>(remindersPath(uid), { where: [['archived', '==', false]] });
    whileShown(() =>
      signIn.account
        .pipe(switchMap((account) => (account ? reminders(account.uid) : of([]))))
        .subscribe(
          (found) =>
            (this.activeReminders = found.map((it) => completed(blankReminder(it.uid, it.addedBy), it)).filter((it) => this.isListed(it))),
        ),
    );
  }

  get addRoute(): string {
    const { uid } = this.auth;
    if (this.reminders) return `/addreminder/${uid}`;
    return `/addnoterecurring/${uid}${this.ncid ? `/${this.ncid}/ncid` : ''}`;
  }

  /** Without a message it has no title. */
  name({ noteTemplate, title }: Reminder): string {
    return noteTemplate ? `Note: ${textIn(noteTemplate.title) ?? ''}` : `Reminder: ${textIn(title) ?? ''}`;
  }

  when({ type, time, recurrance }: Reminder): string {
    if (type === 'single') return show(time, 'reminder');
    const set = REPEATS.filter((repeat) => recurrance[repeat] !== null && recurrance[repeat] !== false);
    return `recurring: ${set.join(' ')}`;
  }

  async display(reminder: Reminder): Promise<void> {
    const load = () => import('../reminder-display/reminder-display.page').then((file) => file.ReminderDisplayPage);
    await this.overlays.openModal(load, { reminder });
  }

  private isListed({ noteTemplate }: Reminder): boolean {
    if (this.reminders) return !noteTemplate;
    return !!noteTemplate && (!this.ncid || noteTemplate.collection === this.ncid);
  }
}

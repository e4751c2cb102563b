import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';

import { type CustomerNote, customerNotesPath, newNote } from '../../../records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { WEEKDAYS } from '../../../records/opening-hours';
import { blankReminder, type ChosenTimes, type NoteTemplate, type Repeat, remindersPath, REPEATS } from '../../../records/reminder';
import { userPath, type UserRecord } from '../../../records/user';
import { recurranceOf, utcTime } from '../../../rules/schedule';
import { deviceZone, inZone } from '../../../rules/time';
import { typedNumber } from '../../../rules/typed-number';
import { textIn } from '../../../rules/untrusted';
import { readyChannels } from '../../components/channels/channels.component';
import { words } from '../../components/pipes/choices';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { LocationService } from '../../services/location/location.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

/** Customers set themselves a reminder or a recurring note; staff set a reminder for the customer in the address. */
@Component({ standalone: false, templateUrl: './reminder-crud.page.html', styleUrl: './reminder-crud.page.scss' })
export class ReminderCrudPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly locations = inject(LocationService);
  private readonly signIn = inject(SignInService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly once = oneAtATime();
  private readonly params = inject(ActivatedRoute).snapshot.params as { uid: string; ncid?: string; notetemplate?: string };
  private readonly url = inject(Router).url;

  readonly operator = this.url.startsWith('/controls') ? 'staff' : 'user';
  readonly showNote = this.url.startsWith('/addnoterecurring');
  readonly ready = readyChannels();
  readonly repeats = words(REPEATS);
  readonly weekdays = WEEKDAYS;
  readonly days = Array.from({ length: 31 }, (_, index) => index + 1);

  readonly min = new Date();
  readonly max = inZone(this.min).add(3, 'months').toDate();
  /** Of a single reminder. */
  time = this.min;
  recurranceMode: Repeat = 'daily';
  weekday: number | null = null;
  monthday: number | null = null;
  recurranceTime: string | null = null;

  readonly subjectReminder = {
    ...blankReminder('', this.operator),
    push: !this.showNote,
    type: this.showNote ? ('recurring' as const) : ('single' as const),
  };
  noteTemplate: NoteTemplate = newNote('customer', this.params.ncid ?? null, this.min);
  noteCollections: NoteCollection[] = [];

  /** The note that it was made from. */
  private given = '';
  private added = false;

  /** Whom staff remind. */
  private customer: UserRecord | null = null;

  constructor() {
    guardDraft(() => !this.added && this.written !== this.given);
    if (this.showNote) void this.ui.report(this.prepareNote());
    const customer = userPath(this.params.uid);
    if (this.operator === 'staff') whileShown(() => this.database.live<UserRecord>(customer).subscribe((found) => (this.customer = found)));
  }

  /** What nobody wants to write twice. */
  private get written(): string {
    const { subjectReminder, noteTemplate } = this;
    return [subjectReminder.title, subjectReminder.message, noteTemplate.title, noteTemplate.note].filter(Boolean).join();
  }

  /** A text would reach nobody. */
  get lacksNumber(): boolean {
    const reminded = this.operator === 'staff' ? this.customer : this.auth.userObject;
    return this.subjectReminder.sms && !!reminded && !textIn(reminded.phone)?.trim();
  }

  /** Here, where nothing of what is typed gets lost; the profile may not even show the field. */
  async addNumber(): Promise<void> {
    const typed = await this.ui.prompt('Phone', [{ name: 'phone', type: 'tel', placeholder: '412345678' }], 'Save');
    const phone = typed?.['phone'].trim();
    if (phone) await this.ui.report(this.database.update(userPath(this.reminded), { phone }));
  }

  private get reminded(): string {
    return this.operator === 'staff' ? this.params.uid : (this.auth.uid ?? '');
  }

  get isAnyReminder(): boolean {
    const { push, email, sms } = this.subjectReminder;
    return push || email || sms;
  }

  /** What was chosen, once that says when it comes. */
  get chosen(): ChosenTimes | null {
    const [repeat, time] = [this.recurranceMode, this.recurranceTime];
    const day = { daily: null, weekly: this.weekday, monthly: this.monthday }[repeat];
    return time && (repeat === 'daily' || day !== null) ? { repeat, day, time, zone: deviceZone() } : null;
  }

  get allowed(): boolean {
    const { type, title } = this.subjectReminder;
    return (!this.isAnyReminder || !!title) && (!this.showNote || !!this.noteTemplate.title) && (type === 'single' || !!this.chosen);
  }

  /** For whoever has come by a link. */
  private get list(): string {
    if (this.operator === 'staff') return `/controls/users/${this.params.uid}`;
    return this.showNote ? '/myrecurringnotes' : '/myreminders';
  }

  wholeNumber(typed: string | null | undefined): number | null {
    const number = Math.floor(typedNumber(typed ?? ''));
    return number > 0 ? number : null;
  }

  async addReminder(): Promise<void> {
    const uid = this.reminded;
    if (!uid || !this.allowed) return;
    const location = this.auth.userObject?.activeLocation ?? null;
    const reminder = {
      ...this.subjectReminder,
      ...this.schedule(),
      uid,
      location,
      locationTimezone: this.locations.returnLocationObjectFromId(location)?.openingHoursTz ?? null,
      noteTemplate: this.showNote ? this.noteTemplate : null,
    };
    await this.once(async () => {
      if (!(await this.ui.report(this.database.add(remindersPath(uid), reminder)))) return;
      this.added = true;
      if (!(await this.nav.pop())) await this.nav.navigateBack(this.list);
    });
  }

  private schedule() {
    const chosen = this.subjectReminder.type === 'recurring' ? this.chosen : null;
    if (!chosen) return { time: this.time, hhmmutc: utcTime(this.time) };
    const recurrance = recurranceOf(chosen, new Date());
    return { chosen, recurrance, hhmmutc: recurrance.time };
  }

  private async prepareNote(): Promise<void> {
    const [account, collections] = await Promise.all([
      firstValueFrom(this.signIn.account),
      this.database.readList<NoteCollection>(NOTE_COLLECTION.path, { where: [['staff', '==', false]] }),
    ]);
    this.noteCollections = collections;
    const { notetemplate } = this.params;
    const note =
      account && notetemplate ? await this.database.read<CustomerNote>(`${customerNotesPath(account.uid)}/${notetemplate}`) : null;
    if (note) {
      const { addedBy, collection, date, index, imageUrls, note: text, title } = note;
      this.noteTemplate = { ...newNote(addedBy, collection, this.min), date, index, imageUrls, note: text, title, addedAt: null };
      this.given = this.written;
    }
  }
}

import { Component, inject, input, OnInit } from '@angular/core';

import { newStaffNote, type StaffNote, staffNotesPath } from '../../../records/staff-note';
import { blankStaffTask, type StaffTask, staffTasksPath } from '../../../records/staff-task';
import type { Stored } from '../../../records/stored';
import { changesOf } from '../../../rules/same';
import { utcTime } from '../../../rules/schedule';
import { DUE, type Due, dueTime } from '../../../rules/staff-task';
import { Database } from '../../services/database/database.service';
import type { RecordWrite } from '../../services/database/source';
import { oneAtATime } from '../../services/one-at-a-time';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

export type Contact = 'call' | 'sms' | 'email';

/** How a note begins after a contact; the blank is for what staff type next. */
const BEGINNINGS: Record<Contact, string> = { email: 'Sent email. ', sms: 'Sent sms. ', call: 'Called on phone. ' };

/** How a call went. */
const OUTCOMES = {
  NoAnswer: 'No answer.',
  VoiceMessage: 'Left voice message.',
  VoiceToText: 'Left voice to text message.',
  Connected: 'Connected. ',
} as const;

/** What staff write down about a customer, and what they still want to do for him. */
@Component({ standalone: false, templateUrl: './user-staff-crud-note.page.html' })
export class UserStaffCrudNotePage implements OnInit {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  readonly result = modalResult();

  /** The customer. */
  readonly uid = input.required<string>();
  readonly mode = input<'add' | 'edit'>('add');
  readonly note = input<StaffNote | null>(null);
  readonly taskOnly = input(false);
  readonly task = input<StaffTask | null>(null);
  /** The contact with the customer that the new note is about. */
  readonly autoMode = input<Contact | null>(null);

  readonly due = DUE;
  readonly outcomes = Object.keys(OUTCOMES) as (keyof typeof OUTCOMES)[];
  subjectNote!: StaffNote;
  subjectTask!: StaffTask;
  taskEditorOn = false;

  ngOnInit(): void {
    const contact = this.autoMode();
    this.subjectNote = structuredClone(this.note() ?? newStaffNote(new Date(), contact && BEGINNINGS[contact]));
    this.subjectTask = { ...blankStaffTask(), ...structuredClone(this.task()) };
    this.taskEditorOn = this.taskOnly();
  }

  autoSetCallNote(outcome: keyof typeof OUTCOMES): void {
    this.subjectNote.content = BEGINNINGS.call + OUTCOMES[outcome];
  }

  /** The task begins with what the note says by now. */
  noteAddTask(on: boolean): void {
    this.taskEditorOn = on;
    Object.assign(this.subjectTask, { name: on ? 'Followup' : null, description: on ? this.subjectNote.content : null });
  }

  setTaskTime(due: Due): void {
    const time = dueTime(due, new Date());
    Object.assign(this.subjectTask, { dueTime: time, hhmmutc: utcTime(time) });
  }

  handleAdd(): Promise<void> {
    return this.finish([...(this.taskOnly() ? [] : [this.add(this.notes, this.subjectNote)]), ...this.newTask()]);
  }

  /** A task that was added to an existing note is a new one. */
  handleEdit(): Promise<void> {
    const [note, task] = [this.note(), this.task()];
    if (this.taskOnly()) return this.finish(task ? this.change(this.tasks, this.subjectTask, task) : []);
    return this.finish([...(note ? this.change(this.notes, this.subjectNote, note) : []), ...this.newTask()]);
  }

  async handleDelete(): Promise<void> {
    if (!(await this.ui.confirmDelete(this.taskOnly() ? 'task' : 'note'))) return;
    const path = this.taskOnly() ? `${this.tasks}/${this.task()?.id}` : `${this.notes}/${this.note()?.id}`;
    await this.finish([{ act: 'remove', path }]);
  }

  private get notes(): string {
    return staffNotesPath(this.uid());
  }

  private get tasks(): string {
    return staffTasksPath(this.uid());
  }

  private newTask(): RecordWrite[] {
    return this.taskEditorOn ? [this.add(this.tasks, this.subjectTask)] : [];
  }

  private add(path: string, record: Stored): RecordWrite {
    const id = this.database.newId();
    return { act: 'replace', path: `${path}/${id}`, record: { ...record, id } };
  }

  private change<T extends Stored>(path: string, record: T, before: T): RecordWrite[] {
    const changes = changesOf(record, before);
    return Object.keys(changes).length ? [{ act: 'update', path: `${path}/${before.id}`, record: changes }] : [];
  }

  /** What was refused stays on the screen. */
  private async finish(writes: RecordWrite[]): Promise<void> {
    await this.once(async () => {
      const stored = writes.length ? this.database.commit(writes) : Promise.resolve();
      if (await this.ui.report(this.ui.busyIfSlow(stored))) await this.result.close();
    });
  }
}

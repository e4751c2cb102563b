import { Component, computed, inject, input, linkedSignal } from '@angular/core';

import { type Reminder, remindersPath } from '../../../records/reminder';
import { nextRun } from '../../../rules/schedule';
import { inZone, show } from '../../../rules/time';
import { Database } from '../../services/database/database.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** A reminder or a recurring note: when it comes by the clock of the device, and its texts to change. */
@Component({ standalone: false, templateUrl: './reminder-display.page.html' })
export class ReminderDisplayPage {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  readonly reminder = input<Reminder>();
  readonly result = modalResult<null>();
  /** What is typed stays out of the list until it is saved. */
  readonly draft = linkedSignal(() => structuredClone(this.reminder()));
  readonly times = computed(() => timesOf(this.reminder()));

  edit(): Promise<void> {
    const { title = null, message = null, noteTemplate = null } = this.draft() ?? {};
    return this.finish((path) => this.database.update(path, { title, message, noteTemplate, id: this.reminder()?.id }));
  }

  async delete(): Promise<void> {
    if (await this.ui.confirmDelete('reminder')) await this.finish((path) => this.database.remove(path));
  }

  private async finish(write: (path: string) => Promise<void>): Promise<void> {
    const { uid, id } = this.reminder() ?? {};
    if (!uid || !id) return;
    await this.once(async () => {
      if (await this.ui.report(write(`${remindersPath(uid)}/${id}`))) await this.result.close();
    });
  }
}

/** Day and time are those of the next run, so that they belong together wherever the device is. */
function timesOf(reminder: Reminder | undefined): string {
  if (!reminder) return '';
  if (reminder.type === 'single') return show(reminder.time, 'reminder');
  const next = nextRun(reminder, new Date());
  if (!next) return '';
  const there = inZone(next);
  const { daily, weekly } = reminder.recurrance;
  const time = there.format('h:mm a');
  if (daily) return `daily - ${time}`;
  return weekly === null ? `monthly: ${there.date()} - ${time}` : `weekly: ${there.format('dddd')} - ${time}`;
}

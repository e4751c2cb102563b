import { inject, Injectable } from '@angular/core';

import type { FormSubmission } from '../../../records/form-submission';
import { answersOf } from '../../../rules/typed-answers';
import { Database, isGone } from '../database/database.service';
import { DeviceMap } from '../device/device-map';
import { TypedAnswersService } from './typed-answers.service';

type Copies = { path: string; record: FormSubmission }[];

/** Before the next try to reach the database. */
const PAUSE = 30_000;

/** Submissions on their way. Without a connection that takes a while, and a phone may end the app before. */
@Injectable({ providedIn: 'root' })
export class FormOutbox {
  private readonly database = inject(Database);
  private readonly typed = inject(TypedAnswersService);
  private readonly parcels = new DeviceMap<{ uid: string; copies: Copies }>('unsentForms');
  /** What was on its way when the app ended. */
  private readonly left = new Map(this.parcels.all());

  /** Writes the copies of a submission, the customer's own last. One that is refused when nobody waits any more goes back to the answers. */
  async send(id: string, uid: string, copies: Copies): Promise<void> {
    this.parcels.set(id, { uid, copies });
    const [{ record }] = copies;
    let waiting = true;
    const answered = (error?: Error) => {
      this.parcels.delete(id);
      if (error && !waiting) this.typed.keep(record.formId, uid, answersOf(record.form.items));
    };
    await this.database.commit(
      copies.map((copy) => ({ act: 'replace', ...copy })),
      answered,
    );
    waiting = false;
  }

  /** Sends what had not arrived when the app ended. */
  async deliver(uid: string): Promise<void> {
    try {
      for (const [id, { uid: owner, copies }] of this.left) {
        if (owner === uid) await this.deliverAgain(id, uid, copies);
      }
    } catch (error) {
      if (!isGone(error as Error)) setTimeout(() => void this.deliver(uid), PAUSE);
    }
  }

  private async deliverAgain(id: string, uid: string, stored: Copies): Promise<void> {
    const copies = stored.map(({ path, record }) => ({
      path,
      record: { ...record, submissionTime: new Date(record.submissionTime ?? 0) },
    }));
    const own = copies[copies.length - 1];
    const there = await this.database.read<FormSubmission>(own.path);
    this.left.delete(id);
    if (there?.submissionTime && there.submissionTime >= own.record.submissionTime) this.parcels.delete(id);
    else await this.send(id, uid, copies);
  }
}

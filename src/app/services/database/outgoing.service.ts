import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

import { askBeforeClosing } from '../closing';
import type { RecordWrite } from './source';

interface Sending {
  writes: RecordWrite[];
  /** The screen has gone on. */
  late: boolean;
}

/** How long a write may go unanswered before the screen goes on; the database delivers it when the connection is back. */
const PATIENCE = { online: 10_000, offline: 1_000 };

/** Writes without an answer yet, whichever database they go to. They are lost with the window. */
@Injectable({ providedIn: 'root' })
export class Outgoing {
  private readonly sending = new Set<Sending>();
  /** How many writes the screen went on without. */
  postponed = 0;
  /** Refusals of writes that nobody waits for any more. */
  readonly refusedLater = new Subject<Error>();

  constructor() {
    askBeforeClosing(() => this.unanswered);
  }

  get unanswered(): boolean {
    return this.sending.size > 0;
  }

  /** Whether a record that was written here waits for the connection. */
  waits(id: string | null): boolean {
    return [...this.sending].some(({ writes, late }) => late && writes.some(({ path }) => path.endsWith(`/${id}`)));
  }

  /** Done with the answer, or when it takes too long. */
  follow(writes: RecordWrite[], write: Promise<void>): Promise<void> {
    return new Promise((resolve, reject) => {
      const sending: Sending = { writes, late: false };
      const patience = setTimeout(
        () => {
          sending.late = true;
          this.postponed++;
          resolve();
        },
        navigator.onLine === false ? PATIENCE.offline : PATIENCE.online,
      );
      this.sending.add(sending);
      write
        .then(resolve, (error: Error) => (sending.late ? this.refusedLater.next(error) : reject(error)))
        .finally(() => {
          clearTimeout(patience);
          this.sending.delete(sending);
        });
    });
  }
}

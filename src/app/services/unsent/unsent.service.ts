import { Injectable } from '@angular/core';

/** What people wrote and have not sent, or what the database refused, waits here for its composer, which they may have left in the meantime. */
@Injectable({ providedIn: 'root' })
export class Unsent {
  private readonly waiting = new Map<string, unknown[]>();

  keep(composer: string, draft: unknown): void {
    this.waiting.set(composer, [...(this.waiting.get(composer) ?? []), draft]);
  }

  /** The oldest one, once. */
  take<Draft>(composer: string): Draft | null {
    return (this.waiting.get(composer)?.shift() as Draft | undefined) ?? null;
  }
}

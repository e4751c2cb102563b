import { setImmediate } from 'node:timers/promises';

/** Milliseconds after which requests that wait are answered in between. */
const LONGEST = 20;

/** For long work that goes step by step: whoever does it takes a break when one is due, so that nobody else waits for the end. */
export class Breaks {
  private due = performance.now() + LONGEST;

  get isDue(): boolean {
    return performance.now() > this.due;
  }

  async take(): Promise<void> {
    await setImmediate();
    this.due = performance.now() + LONGEST;
  }
}

import { setImmediate } from 'node:timers/promises';

type Work = () => unknown;

/** Milliseconds after which requests that wait are answered in between. */
const LONGEST = 20;

/** Work that is done one after the other. Everybody has a line of his own, and the lines take turns: who brings much waits for himself alone. */
export class Turns {
  private readonly lines = new Map<string, Set<Work>>();
  /** Until nothing is waiting. */
  running: Promise<void> | null = null;
  private stopping = false;

  get empty(): boolean {
    return !this.lines.size;
  }

  /** The same work waits once. */
  add(whose: string, work: Work): void {
    this.lines.set(whose, (this.lines.get(whose) ?? new Set()).add(work));
    this.running ??= this.run();
  }

  /** The same for work whose answer, or fault, somebody waits for. */
  ask<T>(whose: string, work: () => T | Promise<T>): Promise<T> {
    return new Promise((answer, fail) => {
      this.add(whose, async () => {
        try {
          answer(await work());
        } catch (error) {
          fail(error);
        }
      });
    });
  }

  /** Resolves when no work is waiting. */
  async done(): Promise<void> {
    while (this.running) await this.running;
  }

  /** Ends after the work in hand. */
  async stop(): Promise<void> {
    this.stopping = true;
    await this.done();
  }

  private async run(): Promise<void> {
    await setImmediate(); // what arrives in one moment is one load of work
    let due = performance.now() + LONGEST;
    // A line that is put back stands last, and comes again in the same loop.
    for (const [whose, line] of this.lines) {
      if (this.stopping) break;
      const [work] = line;
      line.delete(work); // it may be added again while it runs
      try {
        await work();
      } catch (error) {
        // One failure must not hold up the work behind it.
        console.error('A job failed:', error);
      }
      this.lines.delete(whose);
      if (line.size) this.lines.set(whose, line);
      if (performance.now() < due) continue;
      await setImmediate();
      due = performance.now() + LONGEST;
    }
    this.running = null;
  }
}

const [users, visitors] = [new Turns(), new Turns()];

/**
 * Reads for whoever asks. Each stretch of the work, from pause to pause, is a turn of its own; answers what the work says on its way. Nobody
 * knows which visits are one person's, so signed-in users do not wait for any of them.
 */
export async function* inTurns<T>(uid: string | undefined, visit: string, work: Generator<T | void>): AsyncGenerator<T> {
  const [turns, whose] = uid === undefined ? [visitors, visit] : [users, uid];
  for (;;) {
    const { done, value } = await turns.ask(whose, () => work.next());
    if (done) return;
    if (value !== undefined) yield value as T;
  }
}

/** Characters that are read at once. Longer texts wait for each other, and nobody else for them. */
const SHORT = 100_000;
const texts = new Turns();

/** Makes sense of what a client has sent, and may have made hard to read. */
export const understand = <T>(text: string, read: (text: string) => T): T | Promise<T> =>
  text.length > SHORT ? texts.ask('', () => read(text)) : read(text);

/** Work that waits for the last one with the same key, and is done at once when there is none. */
export function oneByOne() {
  const running = new Map<string, Promise<unknown>>();
  return <T>(key: string, next: () => T | Promise<T>): Promise<T> => {
    const work = Promise.resolve(running.get(key)).then(next);
    const done = work.catch(() => {});
    running.set(key, done);
    void done.then(() => running.get(key) === done && running.delete(key));
    return work;
  };
}

/** Writes that share the way to the disk. More would keep others waiting. */
const TOGETHER = 20;

/** Writes about thousands, some at a time. One that fails keeps none of the others back. */
export async function together<T>(all: readonly T[], write: (one: T) => Promise<void>): Promise<void> {
  let failed: PromiseRejectedResult | undefined;
  for (let first = 0; first < all.length; first += TOGETHER) {
    const done = await Promise.allSettled(all.slice(first, first + TOGETHER).map(write));
    failed ??= done.find((one) => one.status === 'rejected');
  }
  if (failed) throw failed.reason;
}

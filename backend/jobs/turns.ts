import { Breaks } from '../breaks';

type Work = () => Promise<unknown>;

/** Work that is done one after the other. Everybody has a line of his own, and the lines take turns: who brings much waits for himself alone. */
export class Turns {
  private readonly lines = new Map<string, Set<Work>>();
  private running: Promise<void> | null = null;
  private stopping = false;

  get empty(): boolean {
    return !this.lines.size;
  }

  add(whose: string, work: Work): void {
    this.lines.set(whose, (this.lines.get(whose) ?? new Set()).add(work));
    this.running ??= this.run();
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
    await null; // whoever brings work goes on first
    const breaks = new Breaks();
    // A line that is put back stands last, and comes again in the same loop.
    for (const [whose, line] of this.lines) {
      if (this.stopping) break;
      const [work] = line;
      try {
        await work();
      } catch (error) {
        // One failure must not hold up the work behind it.
        console.error('A job failed:', error);
      }
      line.delete(work);
      this.lines.delete(whose);
      if (line.size) this.lines.set(whose, line);
      if (breaks.isDue) await breaks.take();
    }
    this.running = null;
  }
}

import type { Records } from '../context';

interface OpenRecord {
  path: string;
  /** When its jobs want to be told of it; null for one whose job has failed. */
  at: Date | null;
}

/** What the jobs have not done with: something falls due later, or went wrong. A start begins with these. */
export class OpenRecords {
  private readonly times = new Map<string, Date | null>();

  constructor(
    private readonly own: Records,
    private readonly collection: string,
  ) {
    for (const { path, at } of own.readList<OpenRecord>(collection)) this.times.set(path, at);
  }

  paths(): string[] {
    return [...this.times.keys()];
  }

  due(now: Date): string[] {
    const due = [...this.times].filter(([, at]) => at && at <= now);
    return due.sort(([, one], [, other]) => +one! - +other!).map(([path]) => path);
  }

  async keep(path: string, at: Date | null): Promise<void> {
    if (this.times.has(path) && +(this.times.get(path) ?? 0) === +(at ?? 0)) return;
    this.times.set(path, at);
    await this.own.replace(this.pathOf(path), { path, at });
  }

  async close(path: string): Promise<void> {
    if (this.times.delete(path)) await this.own.remove(this.pathOf(path));
  }

  private pathOf(record: string): string {
    return `${this.collection}/${encodeURIComponent(record)}`;
  }
}

import { setImmediate } from 'node:timers/promises';
import type { Context } from '../context';
import type { Deletion, Disk } from '../firestore/documents';
import type { StoredDocument } from '../firestore/types';
import { HttpError } from '../http';
import { startJobs } from '../jobs/jobs';
import { business } from '../jobs/testing';

/** In a test with this file time goes by in turns of a second: whoever waits for the disk or the card provider goes on with the next one. */
const waiting: (() => void)[] = [];
export const turn = () => new Promise<void>((goOn) => waiting.push(goOn));

export async function pass(turns: number): Promise<void> {
  for (; turns > 0; turns--) {
    vi.setSystemTime(Date.now() + 1000);
    for (const goOn of waiting.splice(0)) goOn();
    await setImmediate();
  }
}

export async function passUntil(work: Promise<unknown>): Promise<void> {
  let isDone = false;
  void work.finally(() => (isDone = true));
  while (!isDone) await pass(1);
}

/** A disk that outlives the server. It begins with what another one holds. */
export class MemoryDisk implements Disk {
  private readonly kept: Map<string, Map<string, StoredDocument>>;
  private readonly gone: Deletion[];

  constructor(before?: MemoryDisk) {
    this.kept = new Map(Array.from(before?.kept ?? [], ([project, documents]) => [project, new Map(documents)]));
    this.gone = [...(before?.gone ?? [])];
  }

  private of(project: string): Map<string, StoredDocument> {
    const documents = this.kept.get(project) ?? new Map<string, StoredDocument>();
    this.kept.set(project, documents);
    return documents;
  }

  read = (project: string) => this.of(project).values();
  deletions = () => this.gone;
  forget(): void {}

  async write(project: string, entries: (StoredDocument | Deletion)[]): Promise<void> {
    for (const entry of entries)
      if ('deleted' in entry) {
        this.of(project).delete(entry.path);
        this.gone.unshift(entry);
      } else this.of(project).set(entry.path, entry);
  }
}

/** What the card provider does when it is asked. The last two move money though nobody hears of it, at once or a while later. */
export const BANK = ['answers', 'refuses', 'cannot be reached', 'loses its answer', 'is late'] as const;
export type Bank = (typeof BANK)[number];

/** A server that can end at any moment: from then on it neither stores nor hears anything. What it has asked the card provider for happens. */
export function startServer(disk: Disk, till: Context['payments'], bank: () => Bank) {
  /** A provider that is late refuses to be asked for the same meanwhile. */
  const atWork = new Set<string>();
  let hasEnded = false;
  const goOn = () => {
    if (hasEnded) throw new Error('The server has ended.');
  };
  /** `moved` names what money is moved for. */
  const asking =
    <Given extends unknown[], T>(ask: (...given: Given) => Promise<T>, moved?: (...given: Given) => string, isCharge = false) =>
    async (...given: Given): Promise<T> => {
      goOn();
      const does = bank();
      await turn();
      if (does === 'cannot be reached') throw new Error('No connection.');
      if (does === 'refuses' && isCharge) throw new HttpError(402, 'Your card was declined.');
      const what = moved?.(...given);
      if (what && atWork.has(what)) throw new HttpError(409, 'This is being done already.');
      const isLate = does === 'is late' && !!what;
      if (isLate) atWork.add(what);
      const answer = isLate
        ? turn()
            .then(turn)
            .then(() => ask(...given))
            .finally(() => atWork.delete(what))
        : ask(...given);
      answer.catch(() => {}); // nobody may hear it
      await turn();
      goOn();
      if (isLate || (does === 'loses its answer' && what)) throw new Error('No answer.');
      return answer;
    };
  const { payment, charges } = till;
  const charge = asking(till.charge, ({ paidFor }) => paidFor, true);
  const refund = asking(till.refund, (paid) => paid);
  const calls = { charge, refund, payment: asking(payment), charges: asking(charges) };
  const slow: Disk = {
    read: (project) => disk.read(project),
    deletions: (project) => disk.deletions(project),
    forget() {},
    async write(...given) {
      await turn();
      goOn();
      await disk.write(...given);
    },
  };
  const context: Context = { ...business(slow), payments: { ...till, ...calls } };
  const jobs = startJobs(context);
  void jobs.tick().catch(() => {});
  const end = () => {
    hasEnded = true;
    void jobs.stop().catch(() => {});
  };
  return { context, own: context.own, jobs, end };
}

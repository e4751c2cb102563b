import type { RecordBatch, Records } from '../context';
import { once } from './job';

/** Something that a record asks for at a time, such as a reminder. */
export interface Due {
  /** Names it among all that the record ever asks for. */
  key: string;
  at: Date;
  /** From this moment on it is no longer wanted. */
  until?: Date | null;
  work(batch: RecordBatch): void;
}

/**
 * Does what a record has due by now. Each is marked as done in its own batch, so a crash neither forgets nor repeats it. Answers when the next
 * one comes, for the job to pass on.
 */
export async function settleDue(own: Records, record: string, wanted: readonly Due[], now: Date): Promise<Date | null> {
  for (const { key, at, until, work } of wanted)
    if (at <= now && (!until || now < until)) await once(own, `${record.replaceAll('/', '_')}_${key}`, work);
  const coming = wanted.map(({ at }) => +at).filter((at) => at > +now);
  return coming.length ? new Date(Math.min(...coming)) : null;
}

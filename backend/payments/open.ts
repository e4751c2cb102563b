import { HOUR } from '../../src/rules/duration';
import type { Context, Records } from '../context';
import { HttpError } from '../http';

/**
 * Asks the card provider for what is written down first: its answer may be lost, or the server end before it has noted it. Whoever notes it takes
 * the record away.
 */
export async function askFor<T>(own: Records, path: string, open: object, ask: () => Promise<T>): Promise<T> {
  await own.replace(path, open);
  return ask().catch(async (error: unknown) => {
    if (error instanceof HttpError) await own.remove(path);
    throw error;
  });
}

/** Whether the provider has done by now what it was asked for, or never will. */
export const isOver = ({ own, clock }: Context, path: string): boolean =>
  (own.documents.get(path)?.created ?? 0) / 1000 < +clock.now() - HOUR;

/** At each start, and each minute: goes on with all that is still written down. What fails is tried again, and keeps nobody else back. */
export async function finishOpen(context: Context, collection: string, finish: (id: string) => unknown): Promise<void> {
  for (const id of context.own.ids(collection)) {
    const path = `${collection}/${id}`;
    try {
      await finish(id);
      if (isOver(context, path)) await context.own.remove(path);
    } catch (error) {
      console.error(`${path} could not be finished yet:`, error);
    }
  }
}

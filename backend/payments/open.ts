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

/** At each start, and each minute: goes on with all that is still written down. What fails keeps nobody else back. */
export async function finishOpen(context: Context, collection: string, finish: (id: string) => unknown): Promise<void> {
  const { own } = context;
  for (const id of own.ids(collection)) {
    const path = `${collection}/${id}`;
    let failure: unknown;
    try {
      await finish(id);
    } catch (error) {
      failure = error;
      console.error(`${path} could not be finished yet:`, error);
    }
    // What the provider refuses by now may have been done by an earlier try, which is still on its way.
    if ((!failure || failure instanceof HttpError) && isOver(context, path)) await own.remove(path);
  }
}

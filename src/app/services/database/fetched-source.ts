import { ReplaySubject } from 'rxjs';

import type { AskedSource, DataSource } from './source';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
/** Until so long after the start whoever reads waits for the client. */
const PATIENCE = 8_000;

/** The client could not be fetched, for the browser's reason. Then the app starts anew, for it lacks more than that. */
export const clientMissed = new ReplaySubject<unknown>(1);

const fetchClient = () =>
  import('./sdk-source').catch((error: unknown) => {
    clientMissed.next(error);
    return new Promise<never>(() => {});
  });

/**
 * The database's client is a quarter of the app's code. It is fetched beside the first screen, which shows what the device has kept until
 * then; whatever is asked meanwhile waits in its order.
 */
export function fetchedSource(database: 'ownSource' | 'makerSource'): DataSource {
  const source = fetchClient().then((client) => client[database]());
  const late = new Promise<never>((_, fail) =>
    setTimeout(() => fail(Object.assign(new Error('No answer.'), { code: 'unavailable' })), PATIENCE),
  );
  late.catch(() => {}); // perhaps nobody has read anything
  const soon = () => Promise.race([source, late]);
  const follow = (open: (from: AskedSource) => () => void): (() => void) => {
    let close: (() => void) | undefined;
    let ended = false;
    void source.then((from) => (close = ended ? undefined : open(from)));
    return () => {
      ended = true;
      close?.();
    };
  };
  return {
    newId: () => Array.from(crypto.getRandomValues(new Uint8Array(20)), (byte) => LETTERS[byte % LETTERS.length]).join(''),
    watch: (...asked) => follow((from) => from.watch(...asked)),
    watchList: (...asked) => follow((from) => from.watchList(...asked)),
    read: async (...asked) => (await soon()).read(...asked),
    readList: async (...asked) => (await soon()).readList(...asked),
    readOnce: async (...asked) => (await soon()).readOnce(...asked),
    count: async (...asked) => (await soon()).count(...asked),
    commit: async (...asked) => (await source).commit(...asked),
    transaction: async (work) => (await soon()).transaction(work),
    onCallerChange: (changed) => void source.then((from) => from.onCallerChange(changed)),
    onConnectionChange: (changed) => {
      soon().catch(() => changed(false));
      clientMissed.subscribe(() => changed(false));
      void source.then((from) => from.onConnectionChange(changed));
    },
  };
}

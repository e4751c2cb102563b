import type { DataSource } from './source';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

/**
 * The database's client is a quarter of the app's code. It is fetched beside the first screen, which shows what the device has kept until
 * then; whatever is asked meanwhile waits in its order.
 */
export function fetchedSource(database: 'ownFirestore' | 'makerFirestore'): DataSource {
  const source = Promise.all([import('./sdk-source'), import('../firebase/firestore')]).then(([sdk, open]) =>
    sdk.sdkSource(open[database]()),
  );
  const follow = (open: (from: Omit<DataSource, 'newId'>) => () => void): (() => void) => {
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
    read: async (...asked) => (await source).read(...asked),
    readList: async (...asked) => (await source).readList(...asked),
    readPeriod: async (...asked) => (await source).readPeriod(...asked),
    count: async (...asked) => (await source).count(...asked),
    commit: async (...asked) => (await source).commit(...asked),
    transaction: async (work) => (await source).transaction(work),
    onCallerChange: (changed) => void source.then((from) => from.onCallerChange(changed)),
    onConnectionChange: (changed) => void source.then((from) => from.onConnectionChange(changed)),
  };
}

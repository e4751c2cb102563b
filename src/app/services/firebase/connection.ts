import { FirebaseApp, initializeApp } from 'firebase/app';
import {
  Auth,
  browserLocalPersistence,
  connectAuthEmulator,
  debugErrorMap,
  indexedDBLocalPersistence,
  initializeAuth,
} from 'firebase/auth';

import { environment } from '../../../environments/environment';

/**
 * A browser opens six connections to one host name, for all its tabs together, and each tab holds two for the database. So every tab
 * speaks to a name of its own: names under "localhost" lead to this machine without asking anybody. Safari alone does not know them.
 */
function databaseHost(): string {
  const safari = /AppleWebKit/.test(navigator.userAgent) && !/Chrom(e|ium)/.test(navigator.userAgent);
  return safari ? location.hostname : `t${Math.random().toString(36).slice(2, 10)}.localhost`;
}

const port = (): number => Number(location.port || 80);

/** Where this machine's database answers; null for a business on a hosted project. */
export const localDatabase = (): [host: string, port: number] | null => (environment.localBackend ? [databaseHost(), port()] : null);

let own: { app: FirebaseApp; auth: Auth } | undefined;

/** The business's own project, with its sign-in. */
export function ownProject(): { app: FirebaseApp; auth: Auth } {
  if (own) return own;
  const app = initializeApp(environment.firebaseConfig);
  const auth = initializeAuth(app, { persistence: [indexedDBLocalPersistence, browserLocalPersistence], errorMap: debugErrorMap });
  if (environment.localBackend) connectAuthEmulator(auth, location.origin, { disableWarnings: true });
  return (own = { app, auth });
}

/** The maker's, for its database. */
export const makerApp = (): FirebaseApp => initializeApp(environment.zuvoFirebaseConfig, 'zuvo');

/** File storage is fetched with the first upload. */
export async function fileStorage(): Promise<typeof import('firebase/storage') & { storage: import('firebase/storage').FirebaseStorage }> {
  const sdk = await import('firebase/storage');
  const storage = sdk.getStorage(ownProject().app);
  if (environment.localBackend && !connected) {
    sdk.connectStorageEmulator(storage, location.hostname, port());
    connected = true;
  }
  storage.maxOperationRetryTime = 20_000;
  storage.maxUploadRetryTime = 120_000;
  return { ...sdk, storage };
}
let connected = false;

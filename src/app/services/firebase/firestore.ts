import type { FirebaseApp } from 'firebase/app';
import { connectFirestoreEmulator, type Firestore, initializeFirestore } from 'firebase/firestore';

import { localDatabase, makerApp, ownProject } from './connection';

function open(app: FirebaseApp): Firestore {
  const firestore = initializeFirestore(app, { ignoreUndefinedProperties: true });
  const local = localDatabase();
  if (local) connectFirestoreEmulator(firestore, ...local);
  return firestore;
}

let own: Firestore | undefined;
let maker: Firestore | undefined;

/** The business's own database. */
export const ownFirestore = (): Firestore => (own ??= open(ownProject().app));
/** The maker's, opened when it is first needed. */
export const makerFirestore = (): Firestore => (maker ??= open(makerApp()));

import type { FirebaseApp } from 'firebase/app';
import { collection, connectFirestoreEmulator, type FirestoreError, getDocs, getFirestore, orderBy, query, type QueryDocumentSnapshot, where } from 'firebase/firestore/lite'; // prettier-ignore

import { localDatabase } from '../firebase/connection';

export type PeriodReader = (path: string, time: string, from: Date, until: Date) => Promise<QueryDocumentSnapshot[]>;

/** The small part of the SDK: it keeps no copy of what it reads, so thousands of records take a third of the time. */
export function periodReader(app: FirebaseApp): PeriodReader {
  const firestore = getFirestore(app);
  const local = localDatabase();
  if (local) connectFirestoreEmulator(firestore, ...local);
  return async (path, time, from, until) => {
    const records = query(collection(firestore, path), where(time, '>=', from), where(time, '<', until), orderBy(time));
    try {
      return (await getDocs(records)).docs;
    } catch (error) {
      // The rest of the SDK tells by its code that there is no connection.
      throw (error as FirestoreError).code === 'unknown' ? Object.assign(new Error('No answer.'), { code: 'unavailable' }) : error;
    }
  };
}

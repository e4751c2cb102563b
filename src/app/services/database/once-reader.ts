import type { FirebaseApp } from 'firebase/app';
import { collection, connectFirestoreEmulator, type FirestoreError, getDocs, getFirestore, limit, orderBy, query, type QueryConstraint, type QueryDocumentSnapshot, startAt, where } from 'firebase/firestore/lite'; // prettier-ignore

import { localDatabase } from '../firebase/connection';
import type { OnceQuery } from './source';

export type OnceReader = (path: string, query: OnceQuery) => Promise<QueryDocumentSnapshot[]>;

/** The small part of the SDK: it keeps no copy of what it reads, so thousands of records take a third of the time. */
export function onceReader(app: FirebaseApp): OnceReader {
  const firestore = getFirestore(app);
  const local = localDatabase();
  if (local) connectFirestoreEmulator(firestore, ...local);
  return async (path, { where: conditions, orderBy: [order], startAt: start, limit: most }) => {
    const parts: QueryConstraint[] = conditions.map((condition) => where(...condition));
    parts.push(order.startsWith('-') ? orderBy(order.slice(1), 'desc') : orderBy(order));
    if (start) parts.push(startAt(...start));
    if (most) parts.push(limit(most));
    try {
      return (await getDocs(query(collection(firestore, path), ...parts))).docs;
    } catch (error) {
      // The rest of the SDK tells by its code that there is no connection.
      throw (error as FirestoreError).code === 'unknown' ? Object.assign(new Error('No answer.'), { code: 'unavailable' }) : error;
    }
  };
}

import { onAuthStateChanged } from 'firebase/auth';
import {
  collection, collectionGroup, deleteDoc, deleteField, doc, DocumentSnapshot, endAt, endBefore, FieldPath, Firestore, getCountFromServer, getDoc, getDocs, increment, limit, onSnapshot,
  orderBy, query, Query as SdkQuery, QueryConstraint, QuerySnapshot, runTransaction, setDoc, startAfter, startAt, updateDoc, where, writeBatch,
  type Timestamp,
} from 'firebase/firestore'; // prettier-ignore

import type { Query } from '../../../records/stored';
import { THEME } from '../../../records/theme';
import { same } from '../../../rules/same';
import { ownProject } from '../firebase/connection';
import { makerFirestore, ownFirestore } from '../firebase/firestore';
import { DELETED } from './deleted';
import type { OnceReader } from './once-reader';
import { Raise } from './raise';
import type { AskedSource, RecordWrite, Transaction } from './source';

export const ownSource = (): AskedSource => sdkSource(ownFirestore());
export const makerSource = (): AskedSource => sdkSource(makerFirestore());

/** The official SDK behind plain records: timestamps arrive as dates, the document's id stands in `id`. */
function sdkSource(firestore: Firestore): AskedSource {
  const build = (path: string, { where: conditions = [], orderBy: order = [], limit: most, everywhere, ...cursor }: Query): SdkQuery => {
    const parts: QueryConstraint[] = [
      ...conditions.map(([field, comparison, value]) =>
        where(typeof field === 'string' ? field : new FieldPath(...field), comparison, value),
      ),
      ...order.map((field) => (field.startsWith('-') ? orderBy(field.slice(1), 'desc') : orderBy(field))),
    ];
    if (cursor.startAt) parts.push(startAt(...cursor.startAt));
    if (cursor.startAfter) parts.push(startAfter(...cursor.startAfter));
    if (cursor.endAt) parts.push(endAt(...cursor.endAt));
    if (cursor.endBefore) parts.push(endBefore(...cursor.endBefore));
    if (most) parts.push(limit(most));
    return query(everywhere ? collectionGroup(firestore, path) : collection(firestore, path), ...parts);
  };
  let reader: OnceReader | undefined;
  return {
    watch: (path, next, failed) => {
      let known: object | null | undefined;
      const show = (found: DocumentSnapshot) => {
        const record = found.exists() ? toRecord(found) : null;
        // Without a connection no record only means that it has not arrived yet. What has been confirmed since is no change either.
        if (same(known, record) || (!record && !known && found.metadata.fromCache)) return;
        known = record;
        next(record && toRecord(found)); // whoever is told may change it
      };
      return onSnapshot(doc(firestore, path), { includeMetadataChanges: true }, show, failed);
    },
    watchList: (path, query, next, failed) => {
      const known: object[] = [];
      const updated = (found: QuerySnapshot) => {
        for (const { type, doc, oldIndex, newIndex } of found.docChanges()) {
          if (type !== 'added') known.splice(oldIndex, 1);
          if (type !== 'removed') known.splice(newIndex, 0, toRecord(doc, query));
        }
        return [...known];
      };
      const whole = (found: QuerySnapshot) => found.docs.map((one) => toRecord(one, query));
      const asked = build(path, query);
      let begun = false;
      let held: object[] | undefined;
      let holding = query.lasting;
      const release = () => {
        holding = false;
        if (held) next(held);
      };
      const show = (found: QuerySnapshot) => {
        // Without a connection an empty list only means that nothing has arrived yet. What has been confirmed since is no change either.
        if (!found.docChanges().length && (begun || found.metadata.fromCache)) return;
        begun = true;
        held = (query.lasting ? updated : whole)(found);
        if (!holding) next(held);
      };
      const end = onSnapshot(asked, { includeMetadataChanges: true }, show, failed);
      if (holding) getDocs(asked).then(release, release); // shares what the listener reads, and hears of it after him
      return end;
    },
    read: async (path) => {
      const found = await getDoc(doc(firestore, path));
      return found.exists() ? toRecord(found) : null;
    },
    readList: async (path, query) => (await getDocs(build(path, query))).docs.map((one) => toRecord(one, query)),
    readOnce: async (path, query) => {
      const { onceReader } = await import('./once-reader');
      reader ??= onceReader(firestore.app);
      return (await reader(path, query)).map((one) => toRecord(one, query));
    },
    count: async (path, query) => (await getCountFromServer(build(path, query))).data().count,
    commit: async (writes) => {
      const [only] = writes;
      if (writes.length === 1) return single(firestore, only);
      const batch = writeBatch(firestore);
      for (const write of writes) {
        const at = doc(firestore, write.path);
        if (write.act === 'remove') batch.delete(at);
        else if (write.act === 'update') batch.update(at, toSdk(write.record));
        else batch.set(at, toSdk(write.record), { merge: write.act === 'merge' });
      }
      await batch.commit();
    },
    transaction: (work) =>
      runTransaction(firestore, (running) => {
        const transaction: Transaction = {
          read: async <T extends object>(path: string) => {
            const found = await running.get(doc(firestore, path));
            return found.exists() ? (toRecord(found) as T) : null;
          },
          replace: (path, record) => void running.set(doc(firestore, path), toSdk(record)),
          merge: (path, record) => void running.set(doc(firestore, path), toSdk(record), { merge: true }),
          update: (path, patch) => void running.update(doc(firestore, path), toSdk(patch)),
          remove: (path) => void running.delete(doc(firestore, path)),
        };
        return work(transaction);
      }),
    onCallerChange: (changed) => void onAuthStateChanged(ownProject().auth, changed),
    // The SDK tells it only with a record, and the look is followed all the time.
    onConnectionChange: (changed) =>
      void onSnapshot(doc(firestore, THEME.path), { includeMetadataChanges: true }, ({ metadata }) => changed(!metadata.fromCache)),
  };
}

function single(firestore: Firestore, write: RecordWrite): Promise<void> {
  const at = doc(firestore, write.path);
  if (write.act === 'remove') return deleteDoc(at);
  if (write.act === 'update') return updateDoc(at, toSdk(write.record));
  return setDoc(at, toSdk(write.record), { merge: write.act === 'merge' });
}

const toRecord = (found: { id: string; ref: { path: string }; data(): unknown }, { idIn = 'id', pathIn }: Query = {}): object => ({
  ...(toPlain(found.data()) as object),
  [idIn]: found.id,
  ...(pathIn ? { [pathIn]: found.ref.path } : {}),
});

/** Each part of the SDK has a class of its own for them; nothing else that is stored holds a function. */
const isTimestamp = (value: unknown): value is Timestamp => typeof (value as Timestamp | null)?.toDate === 'function';

/** A field called `toString` is left out: no screen could show the object that holds it, not even as nonsense. */
function toPlain(value: unknown): unknown {
  if (isTimestamp(value)) return value.toDate();
  if (Array.isArray(value)) return value.map(toPlain);
  if (value && Object.getPrototypeOf(value) === Object.prototype)
    return Object.fromEntries(Object.entries(value).flatMap(([field, inner]) => (field === 'toString' ? [] : [[field, toPlain(inner)]])));
  return value;
}

/** Only updates and merges may name a field to delete or to raise, and only at their own level. */
const toSdk = (record: object): Record<string, never> =>
  Object.fromEntries(Object.entries(record).map(([field, value]) => [field, toSdkValue(value)])) as Record<string, never>;

function toSdkValue(value: unknown): unknown {
  if (value === DELETED) return deleteField();
  return value instanceof Raise ? increment(value.by) : value;
}

import type { Query } from '../../records/stored';
import { openDocuments } from '../../../backend/firestore/documents';
import { formatField, idOf, toName, toTime } from '../../../backend/firestore/paths';
import { readyQuery, toStructuredQuery } from '../../../backend/firestore/query';
import { changed, leaves, records } from '../../../backend/firestore/records';
import { DatabaseError, type Commit, type Write } from '../../../backend/firestore/types';
import { fromFields, toFields, toValue } from '../../../backend/firestore/values';
import type { Records } from '../../../backend/context';
import { DELETED } from '../services/database/deleted';
import { Raise } from '../services/database/raise';
import type { DataSource, RecordWrite, Transaction } from '../services/database/source';

const PROJECT = 'test';

/** The backend's own document core as a source of records: no server, no access rules, everything in memory. */
export function memorySource(): DataSource & { readonly records: Records } {
  const documents = openDocuments(PROJECT);
  const stored = records(documents);

  const readList = (path: string, query: Query): object[] => {
    const asked = toStructuredQuery(path, query);
    return documents.query(asked.parent, asked.query).map((found) => ({
      ...fromFields(found.fields),
      [query.idIn ?? 'id']: idOf(found.path),
      ...(query.pathIn ? { [query.pathIn]: found.path } : {}),
    }));
  };
  const commit = async (writes: RecordWrite[], checks: Write[] = []) => {
    await documents.commit([...checks, ...writes.map(toWrite)]).catch((error: unknown) => {
      // The app tells refusals apart by the SDK's codes.
      if (error instanceof DatabaseError) Object.assign(error, { code: error.status.toLowerCase().replaceAll('_', '-') });
      throw error;
    });
  };
  /** Answers later, as the SDK does, and again after every commit that touches the result. */
  const watch = <T>(touched: (commit: Commit) => boolean, read: () => T, next: (found: T) => void) => {
    let open = true;
    const tell = () => queueMicrotask(() => open && next(read()));
    tell();
    const end = documents.watch((commit) => touched(commit) && tell());
    return () => {
      open = false;
      end();
    };
  };
  return {
    records: stored,
    newId: () => stored.newId(),
    watch: (path, next) =>
      watch(
        ({ changes }) => changes.some((change) => change.path === path),
        () => stored.read(path),
        next,
      ),
    watchList: (path, query, next) => {
      const asked = toStructuredQuery(path, query);
      const { covers } = readyQuery(asked.parent, asked.query);
      return watch(
        ({ changes }) => changes.some((change) => covers(change.path)),
        () => readList(path, query),
        next,
      );
    },
    read: async (path) => stored.read(path),
    readList: async (path, query) => readList(path, query),
    readOnce: async (path, query) => readList(path, query),
    count: async (path, query) => readList(path, query).length,
    commit,
    // Like the SDK: what was read must still stand at the end, else the work begins again.
    transaction: async (work) => {
      for (let tries = 5; ; tries--) {
        const checks: Write[] = [];
        const writes: RecordWrite[] = [];
        const transaction: Transaction = {
          read: async <T extends object>(path: string) => {
            const found = documents.get(path);
            checks.push({
              verify: toName(PROJECT, path),
              currentDocument: found ? { updateTime: toTime(found.updated) } : { exists: false },
            });
            return stored.read(path) as T | null;
          },
          replace: (path, record) => void writes.push({ act: 'replace', path, record }),
          merge: (path, record) => void writes.push({ act: 'merge', path, record }),
          update: (path, record) => void writes.push({ act: 'update', path, record }),
          remove: (path) => void writes.push({ act: 'remove', path }),
        };
        const answer = await work(transaction);
        try {
          await commit(writes, checks);
          return answer;
        } catch (error) {
          if (!tries || !/aborted|already-exists|failed-precondition/.test((error as { code: string }).code)) throw error;
        }
      }
    },
    onCallerChange: () => {},
    onConnectionChange: () => {},
  };
}

function toWrite(write: RecordWrite): Write {
  const name = toName(PROJECT, write.path);
  if (write.act === 'remove') return { delete: name };
  const entries = Object.entries(write.record);
  const kept = Object.fromEntries(entries.filter(([, value]) => value !== DELETED && !(value instanceof Raise)));
  const gone = entries.flatMap(([field, value]) => (value === DELETED ? [formatField(field.split('.'))] : []));
  const raised = entries.flatMap(([field, value]) =>
    value instanceof Raise ? [{ fieldPath: formatField(field.split('.')), increment: toValue(value.by) }] : [],
  );
  const updateTransforms = raised.length ? { updateTransforms: raised } : {};
  if (write.act === 'update') {
    const { update, updateMask } = changed(name, kept);
    const fieldPaths = [...(updateMask?.fieldPaths ?? []), ...gone];
    return { update, updateMask: { fieldPaths }, currentDocument: { exists: true }, ...updateTransforms };
  }
  const fields = toFields(kept);
  const merged = write.act === 'merge' ? { updateMask: { fieldPaths: [...leaves(fields), ...gone] } } : {};
  return { update: { name, fields }, ...merged, ...updateTransforms };
}

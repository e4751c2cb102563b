import type { Query } from '../../src/records/stored';
import type { Kept, RecordBatch, Records } from '../context';
import { formatField, idOf, newId, toName } from './paths';
import { toStructuredQuery } from './query';
import type { Documents, Fields, StoredDocument, Write } from './types';
import { Draft, fromFields, toFields, toValue } from './values';

/** The server's own hand on a database: no rules, plain records. */
export function records(documents: Documents): Records {
  const one = (work: (batch: RecordBatch) => void) => batch(work);
  async function batch(work: (batch: RecordBatch) => void): Promise<void> {
    const writes: Write[] = [];
    const name = (path: string) => toName(documents.project, path);
    work({
      replace: (path, record) => writes.push({ update: { name: name(path), fields: toFields(record) } }),
      merge: (path, record) => {
        const fields = toFields(record);
        writes.push({ update: { name: name(path), fields }, updateMask: { fieldPaths: leaves(fields) } });
      },
      update: (path, patch) => writes.push({ ...changed(name(path), patch), currentDocument: { exists: true } }),
      increment: (path, field, by) =>
        writes.push({
          update: { name: name(path), fields: {} },
          updateMask: { fieldPaths: [] },
          updateTransforms: [{ fieldPath: formatField(field.split('.')), increment: toValue(by) }],
        }),
      remove: (path) => writes.push({ delete: name(path) }),
    });
    if (writes.length) await documents.commit(writes);
  }

  const find = (path: string, query?: Query) => {
    const { parent, query: structured } = toStructuredQuery(path, query);
    return documents.query(parent, structured);
  };

  return {
    documents,
    newId,
    read: <T extends object>(path: string) => {
      const document = documents.get(path);
      return document ? toRecord<T>(document) : null;
    },
    readList: <T extends object>(path: string, query?: Query) => find(path, query).map((document) => toRecord<T>(document)),
    ids: (path, query) => find(path, query).map((document) => idOf(document.path)),
    add: async (path, record) => {
      const id = newId();
      await one((batch) => batch.replace(`${path}/${id}`, { ...record, id }));
      return id;
    },
    replace: (path, record) => one((batch) => batch.replace(path, record)),
    merge: (path, record) => one((batch) => batch.merge(path, record)),
    update: (path, patch) => one((batch) => batch.update(path, patch)),
    remove: (path) => one((batch) => batch.remove(path)),
    batch,
  };
}

/** For what staff may archive in that moment. */
export const updateIfThere = (own: Records, path: string, patch: object): Promise<void> =>
  own.update(path, patch).catch((error: unknown) => {
    if (own.documents.get(path)) throw error;
  });

function toRecord<T extends object>({ path, fields }: StoredDocument): Kept<T> {
  return { ...fromFields(fields), id: idOf(path) } as Kept<T>;
}

/** Dotted names reach into maps, so the values are laid out as the document holds them. */
export function changed(name: string, patch: object): Write {
  const entries = Object.entries(patch).filter(([, value]) => value !== undefined);
  const draft = new Draft();
  for (const [field, value] of entries) draft.set(field.split('.'), toValue(value));
  return { update: { name, fields: draft.fields }, updateMask: { fieldPaths: entries.map(([field]) => formatField(field.split('.'))) } };
}

/** The innermost fields: a merge leaves what else a map holds alone. */
export function leaves(fields: Fields, above: string[] = []): string[] {
  return Object.entries(fields).flatMap(([name, value]) => {
    const inner = 'mapValue' in value ? (value.mapValue.fields ?? {}) : {};
    return Object.keys(inner).length ? leaves(inner, [...above, name]) : [formatField([...above, name])];
  });
}

import { parentOf } from './paths';
import { readyQuery } from './query';
import { atOnce, type Steps } from './steps';
import { type Commit, DatabaseError, type Documents, type DocumentChange, type StoredDocument, type StructuredQuery } from './types';

/** What stands in place of a secret: it tells that there is one. */
const MARK = { stringValue: 'stored' };

/**
 * The documents as clients read them. Some fields go in and never come out, whoever asks; the server's own work reads the documents
 * themselves. `secrets` names the field by the path of its collection.
 */
export function withoutSecrets(documents: Documents, secrets: Readonly<Record<string, string>>): Documents {
  const fieldIn = (collection: string) => (Object.hasOwn(secrets, collection) ? secrets[collection] : null);
  const shown = <D extends StoredDocument | undefined>(document: D): D => {
    const field = document && fieldIn(parentOf(document.path));
    if (!document || !field) return document;
    const { path, created, updated, fields } = document;
    const value = fields[field];
    const empty = !value || 'nullValue' in value || ('stringValue' in value && !value.stringValue);
    return { path, created, updated, fields: empty ? fields : { ...fields, [field]: MARK } } as D;
  };
  const shownChange = ({ path, before, after }: DocumentChange) => ({ path, before: shown(before), after: shown(after) });
  const shownCommit = (commit: Commit) =>
    commit.changes.some(({ path }) => fieldIn(parentOf(path))) ? { ...commit, changes: commit.changes.map(shownChange) } : commit;
  function* search(parent: string, query: StructuredQuery): Steps<StoredDocument[]> {
    // Who may compare can guess a value letter by letter.
    const field = fieldIn(`${parent}/${query.from?.[0].collectionId}`);
    if (field && readyQuery(parent, query).names.includes(field))
      throw new DatabaseError('PERMISSION_DENIED', `Nobody can look for a "${field}".`);
    return (yield* documents.search(parent, query)).map(shown);
  }

  return {
    project: documents.project,
    get version() {
      return documents.version;
    },
    get: (path) => shown(documents.get(path)),
    *all() {
      for (const document of documents.all()) yield shown(document);
    },
    search,
    query: (...asked) => atOnce(search(...asked)),
    commit: (...work) => documents.commit(...work),
    watch: (listener) => documents.watch((commit) => listener(shownCommit(commit))),
    changedSince: (version) => documents.changedSince(version)?.map(shownChange) ?? null,
  };
}

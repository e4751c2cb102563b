import { mkdirSync } from 'node:fs';
import { open, type Database, type RootDatabase } from 'lmdb';
import type { Deletion, Disk } from './documents';
import type { Fields, StoredDocument } from './types';

/** A document's entry holds its fields as text; the trace of a deleted one has none. */
type Entry = [created: number, updated: number, text?: string];

/** Opens the store of all projects in a folder. One process at a time, since each keeps the documents in memory. */
export function openDisk(folder: string): Disk & { close(): Promise<void> } {
  mkdirSync(folder, { recursive: true });
  // Without overlapping a promise means what it says: the data has reached the disk.
  const store = open<Entry, string>({ path: folder, overlappingSync: false });
  const projects = new Map<string, Database<Entry, string>>();
  const entries = (project: string) => {
    const known = projects.get(project) ?? store.openDB<Entry, string>({ name: project });
    projects.set(project, known);
    return known;
  };
  refuseSecondProcess(store);

  return {
    *read(project) {
      for (const { key: path, value } of entries(project).getRange()) {
        const [created, updated, text] = value;
        yield text === undefined ? { path, deleted: updated } : new SavedDocument(path, created, updated, text);
      }
    },
    async write(project, changed) {
      const target = entries(project);
      await target.batch(() => {
        for (const entry of changed) void target.put(entry.path, toEntry(entry));
      });
    },
    forget(project, paths) {
      const target = entries(project);
      void target.batch(() => {
        for (const path of paths) void target.remove(path);
      });
    },
    close: () => store.close(),
  };
}

function toEntry(entry: StoredDocument | Deletion): Entry {
  return 'deleted' in entry ? [0, entry.deleted] : [entry.created, entry.updated, JSON.stringify(entry.fields)];
}

/** Most documents are not looked into between two starts, so the text is parsed when somebody asks. */
class SavedDocument implements StoredDocument {
  constructor(
    readonly path: string,
    readonly created: number,
    readonly updated: number,
    private content: string | Fields,
  ) {}

  get fields(): Fields {
    if (typeof this.content === 'string') this.content = JSON.parse(this.content) as Fields;
    return this.content;
  }
}

/** Two backends on one folder would each overwrite what the other has saved. */
function refuseSecondProcess(store: RootDatabase<Entry, string>): void {
  // Reading enters this process in the store's list of readers, which forgets the dead ones.
  store.get('');
  const { readerCheck, readerList } = store as unknown as { readerCheck(): number; readerList(): string };
  readerCheck.call(store);
  const others = [...readerList.call(store).matchAll(/^\s*(\d+) /gm)].map(([, pid]) => Number(pid)).filter((pid) => pid !== process.pid);
  if (!others.length) return;
  void store.close();
  throw new Error(`The data folder is in use by another backend (process ${others[0]}).`);
}

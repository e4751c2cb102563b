import { mkdirSync } from 'node:fs';
import { open, type Database, type RootDatabase } from 'lmdb';
import type { Disk } from './documents';
import type { Fields, StoredDocument } from './types';

interface Project {
  /** When each document was created and last changed. Zero and a version are the trace of a deleted one. */
  versions: Database<[created: number, updated: number], string>;
  /** The fields as text, apart from the versions: a start reads only those, however much is stored. */
  texts: Database<string, string>;
}

/** Opens the store of all projects in a folder. One process at a time, since each keeps the documents in memory. */
export function openDisk(folder: string): Disk & { close(): Promise<void> } {
  mkdirSync(folder, { recursive: true });
  // Without overlapping a promise means what it says: the data has reached the disk.
  const store = open({ path: folder, overlappingSync: false, maxDbs: 20 });
  refuseSecondProcess(store);
  const projects = new Map<string, Project>();
  const find = (name: string): Project => {
    const project = projects.get(name) ?? {
      versions: store.openDB({ name: `${name} versions` }),
      texts: store.openDB({ name: `${name} texts`, encoding: 'string' }),
    };
    projects.set(name, project);
    return project;
  };

  return {
    *read(name) {
      const { versions, texts } = find(name);
      for (const { key: path, value } of versions.getRange()) {
        const [created, updated] = value;
        yield created ? new SavedDocument(path, created, updated, texts) : { path, deleted: updated };
      }
    },
    async write(name, entries) {
      const { versions, texts } = find(name);
      await store.batch(() => {
        for (const entry of entries) {
          if ('deleted' in entry) {
            void versions.put(entry.path, [0, entry.deleted]);
            void texts.remove(entry.path);
          } else {
            void versions.put(entry.path, [entry.created, entry.updated]);
            void texts.put(entry.path, JSON.stringify(entry.fields));
          }
        }
      });
    },
    forget(name, paths) {
      const { versions } = find(name);
      void store.batch(() => {
        for (const path of paths) void versions.remove(path);
      });
    },
    close: () => store.close(),
  };
}

/** Most documents are not looked into between two starts, so their fields are fetched when somebody asks. */
class SavedDocument implements StoredDocument {
  private known?: Fields;

  constructor(
    readonly path: string,
    readonly created: number,
    readonly updated: number,
    private readonly texts: Project['texts'],
  ) {}

  get text(): string {
    return this.texts.get(this.path) ?? '';
  }

  get fields(): Fields {
    return (this.known ??= JSON.parse(this.text) as Fields);
  }
}

/** Two backends on one folder would each overwrite what the other has saved. */
function refuseSecondProcess(store: RootDatabase): void {
  // Reading enters this process in the store's list of readers, which forgets the dead ones.
  store.get('');
  const { readerCheck, readerList } = store as unknown as { readerCheck(): number; readerList(): string };
  readerCheck.call(store);
  const others = [...readerList.call(store).matchAll(/^\s*(\d+) /gm)].map(([, pid]) => Number(pid)).filter((pid) => pid !== process.pid);
  if (!others.length) return;
  void store.close();
  throw new Error(`The data folder is in use by another backend (process ${others[0]}).`);
}

import { mkdirSync } from 'node:fs';
import { open, type Database, type RootDatabase } from 'lmdb';
import { needRoom } from '../room';
import type { Deletion, Disk } from './documents';
import { type Fields, SEARCHED, type StoredDocument, type Value } from './types';
import { valueAt } from './values';

interface Project {
  /** When each document was created and last changed. */
  versions: Database<[created: number, updated: number], string>;
  /** The traces of deleted ones, in their order: a start leaves them alone. */
  deletions: Database<true, [version: number, path: string]>;
  /** The fields as text, apart from the versions: a start reads only those, however much is stored. */
  texts: Database<string, string>;
  /** The fields that are no maps or lists, a tenth of the whole: searches mostly ask about these. */
  briefs: Database<string, string>;
  /** What is read of the texts above. */
  readAs(text: string): string;
}

export interface OpenDisk extends Disk {
  /** Corrects every text that is read from now on. */
  readAs(correct: (text: string) => string): void;
  close(): Promise<void>;
}

const briefOf = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => !('mapValue' in value) && !('arrayValue' in value)));

/** Opens the store of all projects in a folder. One process at a time, since each keeps the documents in memory. */
export function openDisk(folder: string): OpenDisk {
  mkdirSync(folder, { recursive: true });
  // Without overlapping a promise means what it says: the data has reached the disk.
  const store = open({ path: folder, overlappingSync: false, maxDbs: 20 });
  refuseSecondProcess(store);
  const projects = new Map<string, Project>();
  let correct = (text: string) => text;
  const find = (name: string): Project => {
    const project = projects.get(name) ?? {
      versions: store.openDB({ name: `${name} versions` }),
      deletions: store.openDB({ name: `${name} deletions` }),
      texts: store.openDB({ name: `${name} texts`, encoding: 'string' }),
      briefs: store.openDB({ name: `${name} briefs`, encoding: 'string' }),
      readAs: (text: string) => correct(text),
    };
    projects.set(name, project);
    return project;
  };

  return {
    *read(name) {
      const project = find(name);
      const traces: Deletion[] = [];
      const bare: string[] = [];
      const briefed = Number(project.briefs.get(NEWEST) ?? 0);
      let newest = briefed;
      for (const { key: path, value } of project.versions.getRange()) {
        const [created, updated] = value;
        newest = Math.max(newest, updated);
        if (created && updated > briefed) bare.push(path);
        if (created) yield new SavedDocument(path, updated, project);
        else traces.push({ path, deleted: updated });
      }
      if (bare.length) addBriefs(project, bare, newest);
      if (traces.length) moveTraces(project, traces);
    },
    *deletions(name) {
      for (const [deleted, path] of find(name).deletions.getKeys({ reverse: true })) yield { path, deleted };
    },
    saved: (name, { path, updated }) => new SavedDocument(path, updated, find(name)),
    async write(name, entries) {
      needRoom(folder);
      const { versions, deletions, texts, briefs } = find(name);
      await store.batch(() => {
        for (const entry of entries) {
          if ('deleted' in entry) {
            void deletions.put([entry.deleted, entry.path], true);
            void versions.remove(entry.path);
            void texts.remove(entry.path);
            void briefs.remove(entry.path);
          } else {
            void versions.put(entry.path, [entry.created, entry.updated]);
            void texts.put(entry.path, JSON.stringify(entry.fields));
            void briefs.put(entry.path, JSON.stringify(briefOf(entry.fields)));
          }
        }
        void briefs.put(
          NEWEST,
          String(entries.reduce((newest, entry) => Math.max(newest, 'deleted' in entry ? entry.deleted : entry.updated), 0)),
        );
      });
    },
    forget(name, version) {
      const { deletions } = find(name);
      void store.batch(() => {
        for (const key of deletions.getKeys({ end: [version, ''] })) void deletions.remove(key);
      });
    },
    readAs: (chosen) => (correct = chosen),
    close: () => store.close(),
  };
}

/** Stands among the briefs for the version up to which there is one of every document. */
const NEWEST = 'newest';

/** An older version of the server writes documents without them, also when somebody goes back to it for a while. */
function addBriefs({ texts, briefs }: Project, paths: string[], newest: number): void {
  briefs.transactionSync(() => {
    for (const path of paths) briefs.putSync(path, JSON.stringify(briefOf(JSON.parse(texts.get(path) ?? '{}') as Fields)));
    briefs.putSync(NEWEST, String(newest));
  });
}

/** Folders of an older version keep them among the documents. */
function moveTraces({ versions, deletions }: Project, traces: Deletion[]): void {
  versions.transactionSync(() => {
    for (const { path, deleted } of traces) {
      deletions.putSync([deleted, path], true);
      versions.removeSync(path);
    }
  });
}

/** Stands for a map or list: kept of thousands of documents they would fill the memory. */
const LARGE: Value = { nullValue: 'NULL_VALUE' };

/** A copy of its own: a part of a text keeps the whole one in memory. */
function beginningOf(value: Value | undefined): Value | undefined {
  const [[kind, content] = []] = Object.entries(value ?? {}) as [string, unknown][];
  if (typeof content !== 'string' || content.length <= SEARCHED) return value;
  return JSON.parse(JSON.stringify({ [kind!]: content.slice(0, SEARCHED + 4) })) as Value; // bytes are written in fours
}

/** After so many names a document forgets what it was asked, or ever new ones would do the same. */
const MOST_ASKED = 40;

/** Most documents are not looked into between two starts, so their fields are fetched when somebody asks, and forgotten again. */
class SavedDocument implements StoredDocument {
  declare private known?: WeakRef<Fields>;
  declare private pinned?: string;
  /** What searches have asked about so far stays in memory, so that the next one reads nothing. */
  declare private asked?: Fields;

  constructor(
    readonly path: string,
    readonly updated: number,
    private readonly project: Project,
  ) {}

  get text(): string {
    return this.pinned ?? this.read('texts');
  }

  get fields(): Fields {
    const known = this.known?.deref();
    if (known) return known;
    const fields = JSON.parse(this.text) as Fields;
    this.known = new WeakRef(fields);
    return fields;
  }

  get created(): number {
    return this.project.versions.get(this.path)?.[0] ?? this.updated;
  }

  private read(what: 'texts' | 'briefs'): string {
    return this.project.readAs(this.project[what].get(this.path) ?? '{}');
  }

  pick(names: readonly string[]): Fields {
    if (!this.asked || names.some((name) => !Object.hasOwn(this.asked!, name))) this.asked = this.ask(names);
    return names.some((name) => this.asked![name] === LARGE) ? this.fields : this.asked;
  }

  private ask(names: readonly string[]): Fields {
    const brief = this.pinned ? this.fields : (JSON.parse(this.read('briefs')) as Fields);
    const asked = Object.keys(this.asked ?? {}).length < MOST_ASKED ? { ...this.asked } : {};
    for (const name of names) asked[name] = (beginningOf(valueAt(brief, [name])) ?? (valueAt(this.fields, [name]) && LARGE)) as Value;
    return asked;
  }

  pin(): void {
    this.pinned ??= this.text;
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

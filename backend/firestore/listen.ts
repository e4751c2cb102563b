import { membershipsPath } from '../../src/records/user';
import { inTurns, oneByOne } from '../turns';
import type { Channel, Message, Stream } from './channel';
import { errorCause } from './errors';
import { toDocumentPath, toName, toPath, toTime } from './paths';
import { readyQuery } from './query';
import { pacing, type Steps } from './steps';
import { wireText } from './wire-text';
import {
  DatabaseError,
  type Access,
  type Caller,
  type Commit,
  type DocumentChange,
  type Documents,
  type StoredDocument,
  type StructuredQuery,
} from './types';

/** Each change is compared with each of them. */
const MOST_TARGETS = 1000;
/** Characters of a question, which is kept as long as somebody listens. Each counts as so long, since much else is kept with it. */
const LONGEST = 10_000;
/** Milliseconds for which a client is told nothing, so as not to see half of a change. */
const PATIENCE = 1000;

/** What a client listens to: one document, or a query. */
interface Target {
  covers(path: string): boolean;
  matches(document: StoredDocument): boolean;
  search(): Steps<StoredDocument[]>;
  /** Throws when the client may not read this. */
  judge(): void;
  /** Throws when the client may read only a part of what the target covers. */
  judgeWhole(): void;
  /** A single document is judged by what it holds. */
  single?: boolean;
  /** What a query with a limit has found: versions by path. Documents enter and leave it without having changed themselves. */
  window?: Map<string, number>;
  /** Something in the window has changed since it was searched. */
  stale?: boolean;
  /** The paths that are on their way to the client. */
  untold: Set<string>;
}

interface AddTarget {
  targetId: number;
  documents?: { documents: string[] };
  query?: { parent: string; structuredQuery: StructuredQuery };
  resumeToken?: string;
}

/** A document on its way to the client, with the targets it belongs to and those it has left. */
interface Delivery {
  document?: StoredDocument;
  entered: number[];
  left: number[];
}

/** The live reads of one client. Each change of the database is sent once, for all its targets together. */
export class ListenStream implements Stream {
  private targets = new Map<number, Target>();
  private unwatch: () => void;
  /** After a reconnect all targets ask for the changes since the same moment. */
  private lately: { since: number; until: number; changes: DocumentChange[] | null } | null = null;
  /** Meanwhile the client hears of no moment: after a reconnect it would ask only for what changed since, and miss the rest of a list. */
  private answering = false;
  /** Since when windows that wait to be searched again have kept the client from a moment. */
  private heldSince = Infinity;
  private inOrder = oneByOne();

  constructor(
    private channel: Channel,
    private documents: Documents,
    private access: Access,
    private caller: Caller,
  ) {
    this.unwatch = documents.watch((commit) => {
      try {
        this.follow(commit);
      } catch (error) {
        channel.fail(error);
      }
    });
  }

  receive(messages: Message[]): Promise<void> {
    return this.answer(messages.map((message) => this.hear(message)));
  }

  /** One answer after the other, in turns with those to everybody else. */
  private answer(parts: Steps<void>[]): Promise<void> {
    return this.inOrder('', async () => {
      this.answering = true;
      for (const part of parts) if (!this.channel.over) await inTurns(this.caller?.uid, this.channel.id, part).next();
      this.answering = false;
      this.lately = null;
      // One event for each listener after a reconnect, not one for every target that came along.
      if (!this.channel.over) this.snapshot();
    });
  }

  private *hear({ addTarget, removeTarget }: { addTarget?: AddTarget; removeTarget?: number }): Steps<void> {
    if (removeTarget !== undefined) this.end(removeTarget);
    if (addTarget) yield* this.attempt(addTarget.targetId, this.open(addTarget));
  }

  private *attempt(id: number, work: Steps<void>): Steps<void> {
    try {
      yield* work;
    } catch (error) {
      this.end(id, error);
    }
  }

  close(): void {
    this.unwatch();
    this.targets.clear();
  }

  private *open(request: AddTarget): Steps<void> {
    if (JSON.stringify(request).length > LONGEST) throw new DatabaseError('INVALID_ARGUMENT', 'The query is too long.');
    const { targetId: id, resumeToken } = request;
    const target = this.read(request);
    target.judge();
    // Whoever may read only a part of a collection is told nothing about what has left that part, so he gets all of it anew.
    const isWhole = !target.window && allows(target.judgeWhole);
    const missed =
      typeof resumeToken === 'string' && isWhole ? this.changesSince(Number(Buffer.from(resumeToken, 'base64').toString())) : null;
    const { version } = this.documents;
    const found = missed ? [] : yield* target.search();
    if (this.channel.over) return;
    if (this.documents.version !== version) target.judge(); // a role may be gone since
    if (this.targets.size === MOST_TARGETS)
      throw new DatabaseError('INVALID_ARGUMENT', `A page listens to at most ${MOST_TARGETS} things.`);
    this.targets.set(id, target);
    this.channel.hold(LONGEST);
    this.channel.send({ targetChange: { targetChangeType: 'ADD', targetIds: [id] } });
    if (missed) yield* this.tell(id, target, pathsOf(missed).filter(target.covers), target.matches);
    else {
      if (resumeToken !== undefined) this.channel.send({ targetChange: { targetChangeType: 'RESET', targetIds: [id] } });
      if (target.window) target.window = versionsOf(found);
      yield* this.tell(id, target, pathsOf(found), () => true);
    }
    if (this.targets.get(id) === target)
      this.channel.send({ targetChange: { targetChangeType: 'CURRENT', targetIds: [id], ...this.moment() } });
  }

  private end(id: number, error?: unknown): void {
    if (this.targets.delete(id)) this.channel.hold(-LONGEST);
    const cause = error === undefined ? undefined : errorCause(error);
    this.channel.send({ targetChange: { targetChangeType: 'REMOVE', targetIds: [id], cause } });
  }

  private read({ documents: named, query: asked }: AddTarget): Target {
    const { documents, access, caller } = this;
    if (named) {
      const path = toDocumentPath(documents.project, named.documents[0]);
      return {
        single: true,
        covers: (other) => other === path,
        matches: (document) => document.path === path,
        // eslint-disable-next-line require-yield -- one document needs no pause
        *search() {
          return [documents.get(path)].filter((document) => document !== undefined);
        },
        judge: () => access.get(caller, path),
        judgeWhole: () => {},
        untold: new Set(),
      };
    }
    const parent = toPath(documents.project, asked?.parent ?? '');
    const query = asked?.structuredQuery ?? {};
    const { covers, matches, windowed } = readyQuery(parent, query);
    return {
      covers,
      matches,
      search: () => documents.search(parent, query),
      judge: () => access.list(caller, parent, query),
      judgeWhole: () => access.list(caller, parent, { from: query.from }),
      window: windowed ? new Map() : undefined,
      untold: new Set(),
    };
  }

  /** A window is searched again, with pauses since a client may have a thousand of them. */
  private *renew(id: number, target: Target): Steps<void> {
    const old = target.window!;
    const found = yield* target.search();
    target.stale = false; // what has changed meanwhile is found as it is now
    const now = (target.window = versionsOf(found));
    const changed = [...new Set([...now.keys(), ...old.keys()])].filter((path) => now.get(path) !== old.get(path));
    yield* this.tell(id, target, changed, ({ path }) => now.has(path));
  }

  /** Sends documents as they are now, with pauses. What changes meanwhile is told at once, and left out here. */
  private *tell(id: number, target: Target, paths: string[], belongs: (document: StoredDocument) => boolean): Steps<void> {
    target.untold = new Set(paths);
    const pause = pacing();
    for (const path of target.untold) {
      if (this.targets.get(id) !== target) return;
      const document = this.documents.get(path);
      if (document && belongs(document)) {
        target.window?.set(path, document.updated);
        this.deliver(path, { document, entered: [id], left: [] });
      } else this.deliver(path, { document, entered: [], left: [id] });
      yield* pause();
    }
  }

  /** Null when that cannot be told. */
  private changesSince(since: number): DocumentChange[] | null {
    if (!(since > 0)) return null;
    const until = this.documents.version;
    if (this.lately?.since !== since || this.lately.until !== until) {
      this.lately = { since, until, changes: this.documents.changedSince(since) };
    }
    return this.lately.changes;
  }

  private follow({ version, changes }: Commit): void {
    this.judgeAgain(changes);
    const deliveries = new Map<string, Delivery>();
    const at = (path: string, document: StoredDocument | undefined) => {
      const delivery = deliveries.get(path) ?? { document, entered: [], left: [] };
      deliveries.set(path, delivery);
      return delivery;
    };
    const windows: Steps<void>[] = [];
    for (const [id, target] of this.targets) {
      if (target.stale) continue;
      const touching = changes.filter(({ before, after }) => (after && target.matches(after)) || (before && target.matches(before)));
      if (!touching.length) continue;
      if (target.window) {
        target.stale = true;
        windows.push(this.attempt(id, this.renew(id, target)));
      } else for (const { path, after } of touching) at(path, after)[after && target.matches(after) ? 'entered' : 'left'].push(id);
    }
    for (const [path, delivery] of deliveries) this.deliver(path, delivery);
    if (windows.length) void this.answer(windows);
    else if (deliveries.size && !this.answering) this.snapshot(version);
  }

  /** A role was given or taken, or a document changed hands: some targets may have to end. */
  private judgeAgain(changes: DocumentChange[]): void {
    const memberships = this.caller && `${membershipsPath(this.caller.uid)}/`;
    const all = memberships !== null && changes.some(({ path }) => path.startsWith(memberships));
    for (const [id, target] of [...this.targets]) {
      if (!all && !(target.single && changes.some(({ path }) => target.covers(path)))) continue;
      try {
        target.judge();
      } catch (error) {
        this.end(id, error);
      }
    }
  }

  private deliver(path: string, { document, entered, left }: Delivery): void {
    for (const id of [...entered, ...left]) this.targets.get(id)?.untold.delete(path);
    const name = toName(this.documents.project, path);
    if (document && (entered.length || allows(() => this.access.get(this.caller, path)))) {
      this.channel.sendText(
        `{"documentChange":{"document":${textOf(document, name)},"targetIds":[${entered}],"removedTargetIds":[${left}]}}`,
      );
    } else {
      // A document that this client may no longer read is gone for it. The moment lies before the last change, or the client would ignore the document on its return.
      const readTime = toTime(document ? document.updated - 1 : this.documents.version);
      this.channel.send({ documentDelete: { document: name, readTime, removedTargetIds: left } });
    }
  }

  /** Only this makes the client tell its listeners. */
  private snapshot(version?: number): void {
    if ([...this.targets.values()].some(({ stale }) => stale)) {
      this.heldSince = Math.min(this.heldSince, Date.now());
      if (Date.now() - this.heldSince < PATIENCE) return;
    }
    this.heldSince = Infinity;
    this.channel.send({ targetChange: this.moment(version) });
  }

  /** An empty database has no version yet, but the client ignores a moment of zero. */
  private moment(version = this.documents.version || 1): { readTime: string; resumeToken: string } {
    return { readTime: toTime(version), resumeToken: btoa(String(version)) };
  }
}

let written: { document: StoredDocument; text: string } | undefined;

/** A change goes to every client that listens, one after the other, so it is put into words once. */
function textOf(document: StoredDocument, name: string): string {
  if (written?.document !== document) written = { document, text: wireText(document, name) };
  return written.text;
}

const pathsOf = (entries: { path: string }[]) => entries.map(({ path }) => path);
const versionsOf = (documents: StoredDocument[]) => new Map(documents.map(({ path, updated }) => [path, updated]));

function allows(judge: () => void): boolean {
  try {
    judge();
    return true;
  } catch {
    return false;
  }
}

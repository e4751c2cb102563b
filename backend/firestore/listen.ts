import { membershipsPath } from '../../src/records/user';
import { inTurns } from '../turns';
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

/** What a client listens to: one document, or a query. */
interface Target {
  covers(path: string): boolean;
  matches(document: StoredDocument): boolean;
  result(): StoredDocument[];
  /** The same with pauses. */
  search?(): Steps<StoredDocument[]>;
  /** Throws when the client may not read this. */
  judge(): void;
  /** Throws when the client may read only a part of what the target covers. */
  judgeWhole(): void;
  /** A single document is judged by what it holds. */
  single?: boolean;
  /** The paths now inside a query with a limit. Documents enter and leave it without having changed themselves. */
  window?: Set<string>;
  /** The paths of the first answer that the client has not heard of yet. */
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

  async receive(messages: Message[]): Promise<void> {
    this.answering = true;
    for (const message of messages) await inTurns(this.caller?.uid, this.channel.id, this.hear(message)).next();
    this.answering = false;
    this.lately = null;
    // One event for each listener after a reconnect, not one for every target that came along.
    if (!this.channel.over) this.snapshot();
  }

  private *hear({ addTarget, removeTarget }: { addTarget?: AddTarget; removeTarget?: number }): Steps<void> {
    if (this.channel.over) return;
    if (removeTarget !== undefined) this.end(removeTarget);
    if (!addTarget) return;
    try {
      yield* this.open(addTarget);
    } catch (error) {
      this.end(addTarget.targetId, error);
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
    const missed =
      resumeToken === undefined || target.window ? null : this.changesSince(Number(Buffer.from(resumeToken, 'base64').toString()));
    const { version } = this.documents;
    const first = missed ? missed.filter(({ path }) => target.covers(path)) : target.search ? yield* target.search() : target.result();
    if (this.channel.over) return;
    if (this.documents.version !== version) target.judge(); // a role may be gone since
    if (this.targets.size === MOST_TARGETS)
      throw new DatabaseError('INVALID_ARGUMENT', `A page listens to at most ${MOST_TARGETS} things.`);
    this.targets.set(id, target);
    this.channel.hold(LONGEST);
    this.channel.send({ targetChange: { targetChangeType: 'ADD', targetIds: [id] } });
    if (resumeToken !== undefined && !missed) this.channel.send({ targetChange: { targetChangeType: 'RESET', targetIds: [id] } });
    target.untold = new Set(first.map(({ path }) => path));
    if (target.window) target.window = new Set(target.untold);
    yield* this.tell(id, target, !!missed);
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
        result: () => [documents.get(path)].filter((document) => document !== undefined),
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
      result: () => documents.query(parent, query),
      search: () => documents.search(parent, query),
      judge: () => access.list(caller, parent, query),
      judgeWhole: () => access.list(caller, parent, { from: query.from }),
      window: windowed ? new Set() : undefined,
      untold: new Set(),
    };
  }

  /** Pauses between the documents. What changes meanwhile is told at once, and left out here. */
  private *tell(id: number, target: Target, returning: boolean): Steps<void> {
    const whole = !returning || allows(target.judgeWhole);
    const pause = pacing();
    for (const path of target.untold) {
      const document = this.documents.get(path);
      if (!returning || (document && target.matches(document))) this.deliver(path, { document, entered: [id], left: [] });
      else if (whole) this.deliver(path, { document, entered: [], left: [id] });
      yield* pause();
      if (this.targets.get(id) !== target) return;
    }
    const count = !whole && target.search ? (yield* target.search()).length : null;
    if (this.targets.get(id) !== target) return;
    // Who may read only a part of a collection is told nothing about the rest. Where something has left that part the count differs, and the client asks anew.
    if (count !== null) this.channel.send({ filter: { targetId: id, count } });
    this.channel.send({ targetChange: { targetChangeType: 'CURRENT', targetIds: [id], ...this.moment() } });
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
    for (const [id, target] of this.targets) {
      const touching = changes.filter(({ before, after }) => (after && target.matches(after)) || (before && target.matches(before)));
      if (!touching.length) continue;
      if (!target.window) {
        for (const { path, after } of touching) at(path, after)[after && target.matches(after) ? 'entered' : 'left'].push(id);
        continue;
      }
      const changed = new Set(touching.map(({ path }) => path));
      const old = target.window;
      const result = target.result();
      target.window = new Set(result.map((document) => document.path));
      for (const document of result) {
        if (changed.has(document.path) || !old.has(document.path)) at(document.path, document).entered.push(id);
      }
      for (const path of old) if (!target.window.has(path)) at(path, this.documents.get(path)).left.push(id);
    }
    if (!deliveries.size) return;
    for (const [path, delivery] of deliveries) this.deliver(path, delivery);
    if (!this.answering) this.snapshot(version);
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

function allows(judge: () => void): boolean {
  try {
    judge();
    return true;
  } catch {
    return false;
  }
}

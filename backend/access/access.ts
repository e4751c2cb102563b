import {
  DatabaseError,
  type Access,
  type Caller,
  type Documents,
  type Fields,
  type Filter,
  type StructuredQuery,
  type Value,
} from '../firestore/types';
import type { Operation, Part, Rule, Rules, Trial } from './rules';
import { Fault, fromClaim, fromStored, Path, RuleMap, structure, Time, Unknown, type RuleValue } from './values';

type Stored = Pick<Documents, 'get'>;
type Place = readonly (string | Unknown)[];

const ROOT = ['databases', '(default)', 'documents'] as const;
const PREFIX = ROOT.join('/') + '/';
/** What a hosted project allows one request, so that a rule that works here works there. */
const LOOK_UPS = 10;
const LOOK_UPS_FOR_FILES = 2;
const STEPS = 1000;

/** Judges every request for documents by the rules file. */
export function firestoreAccess(rules: Rules, documents: Stored): Access {
  const request = (caller: Caller, method: Operation, after: RuleMap | null) =>
    structure({ auth: person(caller), time: new Time(Date.now() * 1000), method, resource: after });

  const everywhere = rules.list.filter(({ path }) => isEverywhere(path));

  return {
    get(caller, path) {
      const trial = new Case(documents, request(caller, 'get', null), record(path, documents.get(path)?.fields));
      judge(rules.get, [...ROOT, ...path.split('/')], trial);
    },

    list(caller, parent, query) {
      const [from] = query.from ?? [];
      const trial = new Case(documents, request(caller, 'list', null), structure({ data: standIn(query) }));
      const above = from?.allDescendants ? [new Unknown('path')] : parent ? parent.split('/') : [];
      const place = [...ROOT, ...above, from?.collectionId ?? '', new Unknown('id')];
      judge(from?.allDescendants ? everywhere : rules.list, place, trial);
    },

    write(caller, path, before, after, batch) {
      const method = !after ? 'delete' : before ? 'update' : 'create';
      const trial = new Case(documents, request(caller, method, record(path, after)), record(path, before?.fields), batch);
      judge(rules[method], [...ROOT, ...path.split('/')], trial);
    },
  };
}

export interface FileFacts {
  /** In bytes. */
  size: number;
  contentType: string;
}

export interface FileAccess {
  read(caller: Caller, path: string, file: FileFacts | null): void;
  /** Before an upload is accepted; `before` is the file that it replaces. */
  write(caller: Caller, path: string, file: FileFacts, before: FileFacts | null): void;
  delete(caller: Caller, path: string, file: FileFacts | null): void;
  list(caller: Caller, folder: string): void;
}

/** Judges every request for files; roles are looked up in the app's own database. */
export function storageAccess(rules: Rules, documents: Stored): FileAccess {
  const ask = (caller: Caller, method: Operation, path: string, before: FileFacts | null, after: FileFacts | null) => {
    const facts = (file: FileFacts | null) => file && structure({ name: path, size: BigInt(file.size), contentType: file.contentType });
    const request = structure({ auth: person(caller), time: new Time(Date.now() * 1000), method, resource: facts(after) });
    judge(
      rules[method],
      ['b', 'files', 'o', ...path.split('/')],
      new Case(documents, request, facts(before), new Map(), LOOK_UPS_FOR_FILES),
    );
  };
  return {
    read: (caller, path, file) => ask(caller, 'get', path, file, null),
    write: (caller, path, file, before) => ask(caller, before ? 'update' : 'create', path, before, file),
    delete: (caller, path, file) => ask(caller, 'delete', path, file, null),
    list: (caller, folder) => ask(caller, 'list', folder, null, null),
  };
}

/** One request with the documents that its rules have looked up; the same one counts once. */
class Case implements Trial {
  private readonly found = new Map<string, RuleMap | null>();
  private steps = 0;

  constructor(
    private readonly documents: Stored,
    readonly request: RuleMap,
    readonly resource: RuleMap | null,
    private readonly batch: ReadonlyMap<string, Fields | null> = new Map(),
    private readonly lookUps = LOOK_UPS,
  ) {}

  step(): void {
    if (++this.steps > STEPS) throw new Fault(`more than ${STEPS} expressions are needed`);
  }

  lookUp({ text }: Path, after: boolean): RuleMap | null {
    if (!text.startsWith(PREFIX)) throw new Fault(`"${text}" is no path of a document`);
    const path = text.slice(PREFIX.length);
    const changed = after ? this.batch.get(path) : undefined;
    const key = changed === undefined ? path : `${path} after`;
    let document = this.found.get(key);
    if (document !== undefined) return document;
    if (this.found.size === this.lookUps) throw new Fault(`more than ${this.lookUps} documents are looked up`);
    document = record(path, changed === undefined ? this.documents.get(path)?.fields : changed);
    this.found.set(key, document);
    return document;
  }
}

/** Any rule that says yes is enough; whatever goes wrong inside a rule is a no. */
function judge(rules: readonly Rule[], place: Place, trial: Trial) {
  const reasons: string[] = [];
  for (const rule of rules) {
    const names = bind(rule.path, place);
    if (!names) continue;
    try {
      if (rule.allows(trial, names) === true) return;
      reasons.push(`line ${rule.line} says no`);
    } catch (error) {
      reasons.push(`line ${rule.line}: ${(error as Error).message}`);
    }
  }
  const reason = () => `${describe(place, trial)}: ${reasons.join('; ') || 'no rule for this path'}`;
  throw new DatabaseError('PERMISSION_DENIED', 'Missing or insufficient permissions.', reason);
}

/** Who wanted what. An update is mostly refused for one field too many, so they are named. */
function describe(place: Place, { request, resource }: Trial): string {
  const path = place.slice(ROOT.length).map((part) => (typeof part === 'string' ? part : `{${part.name}}`));
  const [auth, after] = [request.find('auth'), request.find('resource')];
  const who = auth instanceof RuleMap ? auth.find('uid') : 'nobody';
  const [old, now] = [resource?.find('data'), after instanceof RuleMap && after.find('data')];
  const changes = old instanceof RuleMap && now instanceof RuleMap ? ` (changes ${[...now.affectedKeys(old)].join(', ')})` : '';
  return `${request.find('method')} ${path.join('/')} by ${who}${changes}`;
}

/** The values of the names in a rule's path, or null when the rule is for another place. */
function bind(path: readonly Part[], place: Place): RuleValue[] | null {
  const names: RuleValue[] = [];
  const spare = place.length - path.length;
  let at = 0;
  for (const part of path) {
    if (typeof part === 'string') {
      if (place[at++] !== part) return null;
    } else if (part.deep) {
      if (spare < -1) return null;
      const parts = place.slice(at, at + spare + 1);
      names.push(parts.find((one) => one instanceof Unknown) ?? new Path(parts.join('/')));
      at += spare + 1;
    } else {
      if (at >= place.length) return null;
      names.push(place[at++]);
    }
  }
  return at === place.length ? names : null;
}

/** Only a rule that begins with `/{path=**}` speaks for collections at every place. */
function isEverywhere(path: readonly Part[]): boolean {
  const above = path[ROOT.length];
  return typeof above === 'object' && above.deep;
}

const record = (path: string, fields: Fields | null | undefined) =>
  fields ? structure({ data: new RuleMap(fields, fromStored), id: path.slice(path.lastIndexOf('/') + 1) }) : null;

const person = (caller: Caller) => caller && structure({ uid: caller.uid, token: new RuleMap(caller.token, fromClaim) });

/**
 * A document with exactly the fields that the query fixes with `==`: what the rules allow it, they allow every document found.
 * A condition on a field inside a map says too little about the map to count.
 */
function standIn(query: StructuredQuery): RuleMap {
  const fixed = new Map<string, Value>();
  const collect = ({ fieldFilter, unaryFilter, compositeFilter }: Filter) => {
    if (fieldFilter?.op === 'EQUAL') fixed.set(fieldFilter.field.fieldPath, fieldFilter.value);
    if (unaryFilter?.op === 'IS_NULL') fixed.set(unaryFilter.field.fieldPath, { nullValue: null });
    if (compositeFilter?.op === 'AND') compositeFilter.filters.forEach(collect);
  };
  if (query.where) collect(query.where);
  return new RuleMap(Object.fromEntries(fixed), fromStored, true);
}

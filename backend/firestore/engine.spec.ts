import { deleteApp, initializeApp } from 'firebase/app';
import * as full from 'firebase/firestore';
import * as lite from 'firebase/firestore/lite';
import { type Server, serve } from '../server';
import { firestoreAreas } from './calls';
import { openDocuments } from './documents';

/**
 * The SDK answers every query from its own copy first. Wherever the backend finds other documents, or another order,
 * screens flicker; so both are asked the same random questions about documents with values of every type.
 */
type Sdk = typeof full;
const SDKS = { own: full, backend: lite as unknown as Sdk };
const DOCUMENTS = 300;
const QUERIES = 600;

const open = { get() {}, list() {}, write() {} };
const apps = { own: initializeApp({ projectId: 'shop' }, 'own'), backend: initializeApp({ projectId: 'shop' }, 'backend') };
let databases: Record<keyof typeof apps, full.Firestore>;
let server: Server;

beforeAll(async () => {
  const areas = firestoreAreas(new Map([['shop', { documents: openDocuments('shop'), access: open }]]), () => null);
  server = await serve(areas, { port: 0, app: null });
  databases = { own: full.getFirestore(apps.own), backend: SDKS.backend.getFirestore(apps.backend) };
  lite.connectFirestoreEmulator(databases.backend, '127.0.0.1', server.port);
  await full.disableNetwork(databases.own);

  const batch = lite.writeBatch(databases.backend);
  for (let i = 0; i < DOCUMENTS; i++) {
    const [path, record] = [pathOf(i), (side: keyof typeof apps) => new Dice(i, SDKS[side], databases[side]).record()];
    batch.set(lite.doc(databases.backend, path), record('backend'));
    void full.setDoc(full.doc(databases.own, path), record('own'));
  }
  await batch.commit();
});
afterAll(async () => {
  await Promise.all(Object.values(apps).map(deleteApp));
  await server.stop();
});

const pathOf = (i: number) => (i % 3 ? `things/${i}` : `boxes/${i % 5}/things/${i}`);

it('finds the same documents in the same order as the SDK', { timeout: 60_000 }, async () => {
  let compared = 0;
  let found = 0;
  for (let seed = 0; seed < QUERIES; seed++) {
    const ask = (side: keyof typeof apps) => new Dice(seed, SDKS[side], databases[side]).query();
    let queries: [full.Query, full.Query];
    try {
      queries = [ask('own'), ask('backend')];
    } catch {
      continue; // a combination that the SDK refuses to send
    }
    const [own, backend] = await Promise.all([full.getDocsFromCache(queries[0]), lite.getDocs(queries[1])]);
    const paths = (result: { docs: { ref: { path: string } }[] }) => result.docs.map((document) => document.ref.path);
    expect(paths(backend), `query ${seed}`).toEqual(paths(own));
    compared++;
    found += own.size;
  }
  expect(compared).toBeGreaterThan(QUERIES / 2);
  expect(found).toBeGreaterThan(compared);
});

/** Throws the same record or query again for the same seed, in the classes of either SDK. */
class Dice {
  constructor(
    private state: number,
    private sdk: Sdk,
    private database: full.Firestore,
  ) {
    this.state = (state + 1) * 2654435761;
  }

  private below(limit: number): number {
    this.state = (Math.imul(this.state ^ (this.state >>> 15), 2246822519) + 0x6d2b79f5) >>> 0;
    return ((this.state ^ (this.state >>> 13)) >>> 0) % limit;
  }

  private one<T>(choices: readonly T[]): T {
    return choices[this.below(choices.length)];
  }

  private some<T>(make: () => T, most: number): T[] {
    return Array.from({ length: this.below(most + 1) }, make);
  }

  /** Few different values, so that many are equal or close neighbours. */
  private value(depth = 0): unknown {
    const { Timestamp, Bytes, GeoPoint, doc, vector } = this.sdk;
    const simple: (() => unknown)[] = [
      () => null,
      () => this.one([false, true]),
      () => this.one([NaN, -Infinity, Infinity, 0, -0, 1, 1.5, 2, -3, 2 ** 53 - 1]),
      () => this.one([1, 2, 3]),
      () => new Timestamp(this.one([0, 1, 1_700_000_000]), this.one([0, 1000, 500_000_000])),
      () => this.one(['', 'a', 'ab', 'b', 'B', '\uffee', '💪', 'é']),
      () => Bytes.fromUint8Array(new Uint8Array(this.one([[], [0], [0, 1], [200], [255]]))),
      () => doc(this.database, pathOf(this.below(6))),
      () => new GeoPoint(this.one([0, 50.5]), this.one([-1, 0, 13])),
    ];
    const nested: (() => unknown)[] = [
      () => this.some(() => (depth ? this.one([1, 'a', null]) : this.one([1, 2, 'a', null, NaN, { x: 1 }])), 3),
      () => vector(this.some(() => this.below(3), 3)),
      () => Object.fromEntries(this.some(() => [this.one(['x', 'y', 'odd.key', '💪', '\uffee']), this.value(depth + 1)], 2)),
    ];
    return this.one(depth > 1 ? simple : [...simple, ...nested])();
  }

  record(): Record<string, unknown> {
    const record: Record<string, unknown> = {};
    for (const name of ['a', 'b', 'c', 'odd.key']) if (this.below(6)) record[name] = this.value();
    return record;
  }

  private field(): string | full.FieldPath {
    const { FieldPath, documentId } = this.sdk;
    return this.one([() => 'a', () => 'a', () => 'b', () => 'c.x', () => new FieldPath('odd.key'), documentId])();
  }

  private condition(): full.QueryFieldFilterConstraint {
    const field = this.field();
    const list = () => [this.value(), ...this.some(() => this.value(), 3)];
    const comparison = this.one(['==', '==', '!=', '<', '<=', '>', '>=', 'in', 'not-in', 'array-contains', 'array-contains-any'] as const);
    const many = comparison === 'in' || comparison === 'not-in' || comparison === 'array-contains-any';
    if (field instanceof this.sdk.FieldPath && field.isEqual(this.sdk.documentId())) {
      const name = () => this.sdk.doc(this.database, pathOf(this.below(40)));
      return this.sdk.where(field, comparison, many ? [name(), name()] : name());
    }
    return this.sdk.where(field, comparison, many ? list() : this.value());
  }

  query(): full.Query {
    const { query, collection, collectionGroup, and, or, orderBy, limit, limitToLast, startAt, startAfter, endAt, endBefore } = this.sdk;
    const scope = this.one([
      () => collection(this.database, 'things'),
      () => collection(this.database, 'boxes/0/things'),
      () => collectionGroup(this.database, 'things'),
    ])();
    const conditions = this.some(() => this.condition(), 3);
    const orders = this.some(() => orderBy(this.field(), this.one(['asc', 'desc'])), 2);
    const rest: full.QueryNonFilterConstraint[] = [...orders];
    if (orders.length && !this.below(3)) rest.push(this.one([startAt, startAfter])(...orders.slice(this.below(2)).map(() => this.value())));
    if (orders.length && !this.below(3)) rest.push(this.one([endAt, endBefore])(...orders.slice(this.below(2)).map(() => this.value())));
    if (!this.below(3)) rest.push(this.one(orders.length ? [limit, limitToLast] : [limit])(1 + this.below(20)));
    if (conditions.length < 2) return query(scope, ...conditions, ...rest);
    const [first, ...others] = conditions;
    const filter = this.one([() => and(...conditions), () => or(...conditions), () => and(first, or(...others))])();
    return query(scope, filter, ...rest);
  }
}

/** What every stored record has. The id is the document's; it is null only before the first write. */
export interface Stored {
  id: string | null;
}

export type Comparison = '==' | '!=' | '<' | '<=' | '>' | '>=' | 'in' | 'not-in' | 'array-contains' | 'array-contains-any';

/** A query is plain data, so the same one runs against the database's SDK, the local backend and a test. */
export interface Query {
  /** A dot leads into a map. A field whose name may hold one stands in a list. */
  where?: [field: string | [name: string], comparison: Comparison, value: unknown][];
  /** Fields in order; a leading "-" turns the direction round. */
  orderBy?: string[];
  limit?: number;
  /** Values for the first fields of `orderBy`; equal ones are included. */
  startAt?: unknown[];
  startAfter?: unknown[];
  endAt?: unknown[];
  endBefore?: unknown[];
  /** Every collection of this name at any depth, not only the one at the path. */
  everywhere?: boolean;
  /** The field that takes the document's id, for records whose `id` is that of something else. */
  idIn?: string;
  /** The field that takes the document's path: where a record that was found everywhere belongs. */
  pathIn?: string;
  /**
   * For long live lists. Unchanged records are handed out again in place of new copies, so nobody may write into them, and what the device still
   * knows is held back until the database has answered, or can't.
   */
  lasting?: boolean;
}

import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';

import { completed, RecordKind, SettingsKind } from '../../../records/kind';
import type { Stored } from '../../../records/stored';
import { Database } from '../../services/database/database.service';

/** Where an editor's record lives. */
export interface RecordStore<T> {
  live(id: string): Observable<T | null>;
  newId(): string;
  save(id: string, record: T, act: 'add' | 'edit'): Promise<unknown>;
  remove(id: string): Promise<unknown>;
}

/**
 * A document of its own. "update" leaves fields alone that the editor does not hold, or that are named as foreign, and refuses a record
 * deleted meanwhile.
 */
export function documents<T extends Stored>(
  kind: RecordKind<T>,
  saving: 'replace' | 'update' = 'replace',
  foreign: readonly string[] = [],
): RecordStore<T> {
  const database = inject(Database);
  return {
    live: (id) => database.live<T>(`${kind.path}/${id}`),
    newId: () => database.newId(),
    save: (id, record, act) =>
      act === 'add'
        ? database.replace(`${kind.path}/${id}`, record)
        : database[saving](`${kind.path}/${id}`, Object.fromEntries(Object.entries(record).filter(([field]) => !foreign.includes(field)))),
    remove: (id) => database.remove(`${kind.path}/${id}`),
  };
}

/**
 * An entry of a list inside a settings document; the address holds its place in the list. The stored list is read at the moment of writing,
 * so that entries which others added meanwhile stay.
 */
export function entries<S extends object, F extends keyof S & string>(settings: SettingsKind<S>, field: F): RecordStore<Entry<S, F>> {
  const database = inject(Database);
  const listOf = (stored: S | null) => completed(settings.blank(), stored)[field] as Entry<S, F>[];
  const change = (edit: (list: Entry<S, F>[]) => void) =>
    database.transaction(async (transaction) => {
      const list = [...listOf(await transaction.read<S>(settings.path))];
      edit(list);
      transaction.merge(settings.path, { [field]: list });
    });
  return {
    live: (place) => database.live<S>(settings.path).pipe(map((stored) => listOf(stored)[Number(place)] ?? null)),
    newId: () => database.newId(),
    save: (place, record, act) => change((list) => (act === 'add' ? list.push(record) : (list[Number(place)] = record))),
    remove: (place) => change((list) => list.splice(Number(place), 1)),
  };
}

type Entry<S, F extends keyof S> = S[F] extends readonly (infer E)[] ? E : never;

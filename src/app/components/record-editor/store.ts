import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';

import { completed, RecordKind, SettingsKind } from '../../../records/kind';
import type { Stored } from '../../../records/stored';
import { followedPlace, placeOf } from '../../../rules/same';
import { changeEntries, type Entry } from '../../services/database/change-entries';
import { Database } from '../../services/database/database.service';

/** Where an editor's record lives. */
export interface RecordStore<T> {
  live(id: string): Observable<T | null>;
  newId(): string;
  add(id: string, record: T): Promise<unknown>;
  /** Writes the fields that were changed, and fails when the record is gone. */
  save(id: string, changes: Partial<T>): Promise<unknown>;
  remove(id: string): Promise<unknown>;
}

/** A document of its own. */
export function documents<T extends Stored>({ path }: RecordKind<T>): RecordStore<T> {
  const database = inject(Database);
  return {
    live: (id) => database.live<T>(`${path}/${id}`),
    newId: () => database.newId(),
    add: (id, record) => database.replace(`${path}/${id}`, record),
    save: (id, changes) => database.update(`${path}/${id}`, changes),
    remove: (id) => database.remove(`${path}/${id}`),
  };
}

/**
 * An entry of a list inside a settings document; it has no id of its own. The address holds its place in the list, and from then on the entry
 * is known by what it holds, since others may add and remove entries. Writing changes the stored list as it is by then.
 */
export function entries<S extends object, F extends keyof S & string>(
  settings: SettingsKind<S>,
  field: F,
): RecordStore<Entry<S, F> & Stored> {
  type E = Entry<S, F>;
  const database = inject(Database);
  const listOf = (stored: S | null) => completed(settings.blank(), stored)[field] as E[];
  /** Where the open entry stood in the list that came last. */
  let open: { place: number; list: E[] } | null = null;
  /** The new entry as it was tried before: its answer may have been lost. */
  let added: E | null = null;

  const change = (edit: (list: E[]) => unknown) =>
    changeEntries(database, settings, field, (stored) => {
      const list = [...stored];
      edit(list);
      return list;
    });
  const placeIn = (list: E[]) => {
    const place = open ? placeOf(open.list[open.place], list, open.place) : -1;
    if (place < 0) throw new Error('This entry has been changed or deleted elsewhere.');
    return place;
  };
  return {
    live: (address) =>
      database.live<S>(settings.path).pipe(
        map((stored) => {
          const list = listOf(stored);
          const place = open ? followedPlace(open.place, open.list, list) : Number(address);
          if (!(place in list)) return null;
          open = { place, list };
          return { ...(list[place] as E & object), id: address };
        }),
      ),
    newId: () => database.newId(),
    add: (_address, { id: _id, ...entry }) => {
      const tried = added;
      added = entry as unknown as E;
      return change((list) => {
        const place = tried ? placeOf(tried, list, list.length - 1) : -1;
        list.splice(place < 0 ? list.length : place, 1, entry as unknown as E);
      });
    },
    save: (_address, changes) =>
      change((list) => {
        const place = placeIn(list);
        list[place] = { ...(list[place] as E & object), ...changes };
      }),
    remove: () => change((list) => list.splice(placeIn(list), 1)),
  };
}

import { inject } from '@angular/core';
import { type Observable, of, switchMap } from 'rxjs';

import type { Query, Stored } from '../../../records/stored';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';

/** Where a list is read, with the number of records that it begins with. */
export interface Listed extends Query {
  path: string;
  limit: number;
}

/** The conditions of a search for exact values. Empty ones ask for nothing, and a blank at the end of a name is no part of it. */
export const matching = (wanted: Record<string, string | null | undefined>): NonNullable<Query['where']> =>
  Object.entries(wanted).flatMap(([field, value]) => (value?.trim() ? [[field, '==', value.trim()] as [string, '==', string]] : []));

const MORE = 40;

/** The first records of a list without end, live while the page is shown, and more of them on request. Held in a field of the page. */
export class Latest<T extends Stored> {
  private readonly read: () => void;
  private asked = 0;
  private more = 0;
  private found = 0;
  /** Null until the first answer. */
  records: T[] | null = null;
  /** What is listed may still answer the question before. */
  loading = true;

  /** Nothing is listed while there is no list, as for a visitor. */
  constructor(list: Observable<Listed | null>, readable: (found: T[]) => T[]) {
    const database = inject(Database);
    const follow = ({ path, limit, ...query }: Listed) => {
      this.loading = true;
      this.asked = limit + this.more;
      return database.liveList<T>(path, { ...query, limit: this.asked });
    };
    this.read = whileShown(() =>
      list.pipe(switchMap((asked) => (asked ? follow(asked) : of([])))).subscribe((found) => {
        this.found = found.length;
        this.records = readable(found);
        this.loading = false;
      }),
    );
  }

  get mayHaveMore(): boolean {
    return this.found > 0 && this.found === this.asked;
  }

  showMore(): void {
    this.more += Math.max(MORE, this.asked); // as many again, so that a long list takes few presses
    this.read();
  }
}

/** Customers write some of these records themselves: `readable` brings them into shape, or leaves them out. */
export const latest = <T extends Stored>(list: Observable<Listed | null>, readable = (found: T[]): T[] => found): Latest<T> =>
  new Latest(list, readable);

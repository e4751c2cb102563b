import { inject } from '@angular/core';
import { type Observable, of, switchMap } from 'rxjs';

import type { Query, Stored } from '../../../records/stored';
import { tidy } from '../../../rules/text';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { whileShown } from '../while-shown';

/** Where a list is read, with the number of records that it begins with. */
export interface Listed extends Query {
  path: string;
  limit: number;
  /** Its title tells how many there are. */
  counted?: boolean;
}

/** The conditions of a search for exact values. Empty ones ask for nothing, and blanks too many are no part of a name. */
export const matching = (wanted: Record<string, string | null | undefined>): NonNullable<Query['where']> =>
  Object.entries(wanted).flatMap(([field, value]) => (value?.trim() ? [[field, '==', tidy(value)] as [string, '==', string]] : []));

const MORE = 40;

/** The first records of a list without end, live while the page is shown, and more of them on request. Held in a field of the page. */
export class Latest<T extends Stored> {
  private readonly read: () => void;
  private asked = 0;
  private more = 0;
  private found = 0;
  private counted = 0;
  private question: Query = {};
  /** Null until the first answer. */
  records: T[] | null = null;
  /** What is listed may still answer the question before. */
  loading = true;

  /** Nothing is listed while there is no list, as for a visitor. */
  constructor(list: Observable<Listed | null>, readable: (found: T[]) => T[]) {
    const database = inject(Database);
    const count = async (path: string, query: Query) => {
      this.question = query;
      const counted = await database.count(path, { where: query.where });
      if (this.question === query) this.counted = counted;
    };
    const follow = ({ path, limit, counted, ...query }: Listed) => {
      this.loading = true;
      this.asked = limit + this.more;
      if (counted) void logged(count(path, query));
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

  /** Of a counted list: those that are not listed yet are counted by the database. */
  get total(): number {
    return this.mayHaveMore ? this.counted : (this.records?.length ?? 0);
  }

  showMore(): void {
    this.more += Math.max(MORE, this.asked); // as many again, so that a long list takes few presses
    this.read();
  }
}

/** Customers write some of these records themselves: `readable` brings them into shape, or leaves them out. */
export const latest = <T extends Stored>(list: Observable<Listed | null>, readable = (found: T[]): T[] => found): Latest<T> =>
  new Latest(list, readable);

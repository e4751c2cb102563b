import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, Observable, switchMap, tap } from 'rxjs';

import { type UserRecord, USERS } from '../../../records/user';
import { storedName } from '../../../rules/person';
import { Database } from '../database/database.service';

/**
 * Finds customers by their exact names, for every screen on which staff pick one. A name stays set until its field is cleared, from one
 * screen to the next. The search runs while somebody follows its results.
 */
@Injectable({ providedIn: 'root' })
export class UserSearchPosService {
  private readonly database = inject(Database);
  private readonly asked = new BehaviorSubject<void>(undefined);
  firstNameFilter: string | null = null;
  lastNameFilter: string | null = null;
  readonly limit = 5;
  loading = false;
  /** The last search found nobody. */
  none = false;
  displaySearch = false;

  readonly searchedUsersObservable: Observable<UserRecord[]> = this.asked.pipe(
    switchMap(() => {
      const names = { firstName: this.firstNameFilter, lastName: this.lastNameFilter };
      const where = Object.entries(names).flatMap(([field, name]) => (name ? [[field, '==', name] as [string, '==', string]] : []));
      return this.database.liveList<UserRecord>(USERS, { where, limit: this.limit });
    }),
    tap((found) => {
      this.none = !found.length;
      this.loading = false;
    }),
  );

  /** What was typed, or null when the field was cleared. */
  filterByFirstName(typed: string | null): void {
    this.firstNameFilter = typed && storedName(typed);
    this.search(typed !== null);
  }

  filterByLastName(typed: string | null): void {
    this.lastNameFilter = typed && storedName(typed);
    this.search(typed !== null);
  }

  /** Hides the results until somebody types again. */
  hide(): void {
    this.displaySearch = this.loading = this.none = false;
  }

  private search(typed: boolean): void {
    this.displaySearch = this.loading = typed;
    this.asked.next();
  }
}

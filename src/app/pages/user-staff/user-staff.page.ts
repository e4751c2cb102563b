/*
 * Lists customers from the database by the filters that staff have set, twenty at a time. A change
 * to the filters signal recomputes the query, and the live list follows it. Choosing a customer
 * hands the record to a shared service and opens the detail page. Opening this page also marks the
 * new customers as seen.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';

import { type UserRecord, USERS } from '../../../records/user';
import { personName } from '../../../rules/person';
import { latest, type Listed, matching } from '../../components/latest/latest';
import { LocationService } from '../../services/location/location.service';
import { logged } from '../../services/logged';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** The customers, found by their exact names and their location. */
@Component({ standalone: false, templateUrl: './user-staff.page.html', styles: 'ion-searchbar { flex: 1 1 150px; }' })
export class UserStaffPage {
  readonly places = inject(LocationService);
  readonly theme = inject(ThemeService);
  private readonly detail = inject(UserDetailService);
  private readonly nav = inject(NavController);

  showFilters = false;
  readonly filters = signal<Partial<Pick<UserRecord, 'firstName' | 'lastName' | 'activeLocation'>>>({});
  /** Lasting, or whoever looks would stand there alone at first: his device knows him already. */
  readonly users = latest<UserRecord>(
    toObservable(computed((): Listed => ({ path: USERS, where: matching(this.filters()), limit: 20, lasting: true }))),
  );

  constructor() {
    // Not waited for, so the list does not depend on it.
    void logged(inject(StaffDisplayService).seen('newCustomers'));
  }

  /** Names are stored in small letters. */
  filter(field: 'firstName' | 'lastName' | 'activeLocation', value: string | null | undefined): void {
    // Makes a new object, because a signal that is given the same object again tells nobody. The
    // other filters are kept, so they narrow the search together. A location is an id and keeps
    // its letters as they are.
    this.filters.update((filters) => ({ ...filters, [field]: field === 'activeLocation' ? value : value?.toLowerCase() }));
  }

  name({ firstName, lastName }: UserRecord): string {
    // Uses || and not ??, so that an empty name is replaced as well as a missing one: no first
    // name and 'webb' give 'Fnu Webb'.
    return personName({ firstName: firstName || 'fnu', lastName: lastName || 'lnu' });
  }

  setUserForStaffDetail(user: UserRecord): void {
    // Set before the navigation starts, so the record is already there when the next page opens.
    this.detail.userForStaffDetail = user;
    void this.nav.navigateForward(`/controls/users/${user.uid}`);
  }
}

import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { Query } from '../../../records/stored';
import { type UserRecord, USERS } from '../../../records/user';
import { personName } from '../../../rules/person';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { logged } from '../../services/logged';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** So many more with each press. */
const STEP = 20;

/** The customers, found by their exact names and their location. */
@Component({ standalone: false, templateUrl: './user-staff.page.html', styles: 'ion-searchbar { flex: 1 1 150px; }' })
export class UserStaffPage {
  readonly places = inject(LocationService);
  readonly theme = inject(ThemeService);
  private readonly detail = inject(UserDetailService);
  private readonly nav = inject(NavController);

  users: UserRecord[] = [];
  loading = true;
  showFilters = false;
  limitCurrent = STEP;
  readonly filters: Record<'firstName' | 'lastName' | 'activeLocation', string | null> = {
    firstName: null,
    lastName: null,
    activeLocation: null,
  };
  private readonly read: () => void;

  constructor() {
    const database = inject(Database);
    this.read = whileShown(() => {
      const where: Query['where'] = Object.entries(this.filters).flatMap(([field, value]) =>
        value ? [[field, '==', value] as const] : [],
      );
      this.loading = true;
      return database.liveList<UserRecord>(USERS, { where, limit: this.limitCurrent }).subscribe((users) => {
        this.users = users;
        this.loading = false;
      });
    });
    void logged(inject(StaffDisplayService).seen('newCustomers'));
  }

  /** Names are stored in small letters. */
  filter(field: keyof UserStaffPage['filters'], value: string | null | undefined): void {
    this.filters[field] = field === 'activeLocation' ? (value ?? null) : (value ?? '').toLowerCase();
    this.read();
  }

  name({ firstName, lastName }: UserRecord): string {
    return personName({ firstName: firstName || 'fnu', lastName: lastName || 'lnu' });
  }

  increaseLimit(): void {
    this.limitCurrent += STEP;
    this.read();
  }

  setUserForStaffDetail(user: UserRecord): void {
    this.detail.userForStaffDetail = user;
    void this.nav.navigateForward(`/controls/users/${user.uid}`);
  }
}

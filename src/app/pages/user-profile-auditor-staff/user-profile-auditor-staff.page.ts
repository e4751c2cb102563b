import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { switchMap } from 'rxjs';

import { userPath, type UserRecord, USERS } from '../../../records/user';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const SORTS: Partial<Record<string, string>> = {
  firstName: 'FirstName',
  lastName: 'LastName',
  email: 'Email',
  signedUp: 'SignedUp',
  phone: 'Phone',
  activeLocation: 'Location',
};

const chip = (label: string, parameter: 'sort' | 'dir' | 'group', value: string) => ({ label, parameter, value });
const CHIPS = [
  ...Object.entries(SORTS).map(([field, label]) => chip(`Sort ${label}`, 'sort', field)),
  chip('Dir Asc', 'dir', 'asc'),
  chip('Dir Desc', 'dir', 'desc'),
  chip('Show Groups', 'group', 'true'),
  chip('Hide Groups', 'group', 'false'),
];

/** So many more with each press. */
const STEP = 100;

const stored = (name: string | null) => (typeof name === 'string' ? name.trim().toLowerCase() : name);

/** All customers in one table, for putting many records right at once. */
@Component({
  standalone: false,
  templateUrl: './user-profile-auditor-staff.page.html',
  styleUrl: './user-profile-auditor-staff.page.scss',
})
export class UserProfileAuditorStaffPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  private readonly database = inject(Database);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly ui = inject(UiFeedbackService);

  readonly chips = CHIPS;
  readonly fields = ['firstName', 'lastName', 'phone'] as const;
  users: UserRecord[] = [];
  loadingUsers = true;
  /** Any news of a customer brings the whole list anew, without what was not saved. */
  readonly modifiedUsers = new Set<string>();
  chosen = { sort: 'firstName', dir: 'asc', group: 'false' };

  limit = STEP;
  private readonly read: () => void;

  constructor() {
    this.read = whileShown(() =>
      this.route.queryParams
        .pipe(
          switchMap(({ sort, dir, group }) => {
            this.chosen = {
              sort: Object.hasOwn(SORTS, sort ?? '') ? sort : 'firstName',
              dir: dir === 'desc' ? 'desc' : 'asc',
              group: String(group === 'true'),
            };
            return this.database.liveList<UserRecord>(USERS, {
              orderBy: [(dir === 'desc' ? '-' : '') + this.chosen.sort],
              limit: this.limit,
            });
          }),
        )
        .subscribe((users) => {
          this.users = users;
          this.loadingUsers = false;
          this.modifiedUsers.clear();
        }),
    );
  }

  more(): void {
    this.limit += STEP;
    this.read();
  }

  navigateToQuery(parameter: string, value: string): void {
    void this.router.navigate([], { relativeTo: this.route, queryParams: { [parameter]: value }, queryParamsHandling: 'merge' });
  }

  /** One after another, so that a refusal says whose record it was. */
  async save(): Promise<void> {
    const modified = this.users.filter(({ uid }) => this.modifiedUsers.has(uid));
    this.modifiedUsers.clear();
    const refused: string[] = [];
    for (const { uid, email, firstName, lastName, phone, activeLocation } of modified) {
      const details = { firstName: stored(firstName), lastName: stored(lastName), phone, activeLocation };
      await this.database.update(userPath(uid), details).catch((error: unknown) => refused.push(`${email}: ${reasonOf(error)}`));
    }
    if (refused.length) await this.ui.presentAlert('Not saved', null, refused.join('<br>'));
  }
}

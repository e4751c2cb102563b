import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { map } from 'rxjs';

import { userPath, type UserRecord, USERS } from '../../../records/user';
import { storedName } from '../../../rules/person';
import { latest, type Listed } from '../../components/latest/latest';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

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

type Edits = Partial<Pick<UserRecord, 'firstName' | 'lastName' | 'phone' | 'activeLocation'>>;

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
  /** What was typed and is not saved yet. News of customers leave it alone. */
  readonly modifiedUsers = new Map<string, Edits>();
  chosen = { sort: 'firstName', dir: 'asc', group: 'false' };
  readonly users = latest<UserRecord>(
    this.route.queryParams.pipe(
      map(({ sort, dir, group }): Listed => {
        this.chosen = {
          sort: Object.hasOwn(SORTS, sort ?? '') ? sort : 'firstName',
          dir: dir === 'desc' ? 'desc' : 'asc',
          group: String(group === 'true'),
        };
        return { path: USERS, orderBy: [(dir === 'desc' ? '-' : '') + this.chosen.sort], limit: 100 };
      }),
    ),
    (found) => found.map((user) => ({ ...user, ...this.modifiedUsers.get(user.uid) })),
  );

  constructor() {
    guardDraft(() => this.modifiedUsers.size > 0);
  }

  edit({ uid }: UserRecord, field: keyof Edits, value: string | null): void {
    this.modifiedUsers.set(uid, { ...this.modifiedUsers.get(uid), [field]: value });
  }

  navigateToQuery(parameter: string, value: string): void {
    void this.router.navigate([], { relativeTo: this.route, queryParams: { [parameter]: value }, queryParamsHandling: 'merge' });
  }

  /** One after another, so that a refusal says whose record it was. */
  async save(): Promise<void> {
    const modified = [...this.modifiedUsers];
    const emails = new Map(this.users.records?.map(({ uid, email }) => [uid, email]));
    this.modifiedUsers.clear();
    const refused: string[] = [];
    for (const [uid, edits] of modified) {
      for (const name of ['firstName', 'lastName'] as const) if (edits[name]) edits[name] = storedName(edits[name]);
      await this.database
        .update(userPath(uid), edits)
        .catch((error: unknown) => refused.push(`${emails.get(uid) ?? uid}: ${reasonOf(error)}`));
    }
    if (refused.length) await this.ui.presentAlert('Not saved', null, refused.join('<br>'));
  }
}

/*
 * Shows one switch per user group and one per role for a single customer, and stores each tap
 * without waiting for a save. The switches read the live list of the customer's memberships,
 * except the one being stored, which shows the wanted state. A tap goes through toggleGroup, which
 * sets that pending state, calls the groups service and clears the state once the outcome has been
 * reported. While it is set, all the switches are disabled, so changes run one after another.
 */
import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';

import { type GroupMembership, membershipsPath, type Role, roleMembership, type UserRecord } from '../../../records/user';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { Database } from '../../services/database/database.service';
import { type GroupEntry, GroupsService } from '../../services/groups/groups.service';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const LABELS: Record<Role, string> = { staff: 'Staff', manager: 'Managers', director: 'Directors', developer: 'Developer' };
/**
 * The rows follow the order of the keys in LABELS. Each role is turned into the same shape as a
 * group, so one method can store both kinds.
 */
const ROLE_ROWS = (Object.keys(LABELS) as Role[]).map((role) => ({ label: LABELS[role], group: roleMembership(role) }));

/** The groups and roles of one customer, each a switch that is stored at once. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="User Groups" [result]="result" [loading]="!groups()">
      <ion-button end icon="save" aria-label="Save" (click)="result.close()" />
      <div class="column">
        <div class="panel">
          @for (group of availableGroups(); track group.id) {
            <app-toggle-row
              [label]="group.name + ' Group' | capitals"
              [disabled]="!!toggling"
              [value]="checkIfInGroup(group.id)"
              (valueChange)="toggleGroup($event, group)"
            />
          }
          @for (row of roles; track row.label) {
            <app-toggle-row
              [label]="row.label"
              [disabled]="!!toggling || !memberships.mayChange(user().uid, row.group.id)"
              [value]="checkIfInGroup(row.group.id)"
              (valueChange)="toggleGroup($event, row.group)"
            />
          }
        </div>
      </div>
    </app-modal-page>
  `,
})
export class UserStaffGroupsPage {
  /**
   * Not private, because the template asks it which roles the viewer may change.
   */
  readonly memberships = inject(GroupsService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  readonly user = input.required<Pick<UserRecord, 'uid'>>();
  readonly result = modalResult();

  readonly roles = ROLE_ROWS;
  readonly availableGroups = toSignal(this.database.liveList<UserGroup>(USER_GROUP.path));
  /** Undefined until they have arrived. */
  readonly groups = toSignal(
    toObservable(this.user).pipe(switchMap(({ uid }) => this.database.liveList<GroupMembership>(membershipsPath(uid)))),
  );
  /** The switch that is being stored: it shows what was asked for until the answer is there. */
  toggling: { id: string | null; on: boolean } | null = null;

  checkIfInGroup(id: string | null): boolean {
    // With nothing pending the left side is undefined, which equals neither a text id nor null, so
    // the stored memberships decide. With { id: 'gold', on: true } pending, gold reads as on
    // before the database has it, and other ids still follow the list.
    return this.toggling?.id === id ? this.toggling.on : !!this.groups()?.some((membership) => membership.id === id);
  }

  async toggleGroup(on: boolean, group: GroupEntry): Promise<void> {
    // A change to the state already shown is dropped as well, so a switch that merely repeats its
    // value causes no write.
    if (this.toggling || on === this.checkIfInGroup(group.id)) return;
    // Set before the service is called, so that a second tap in the same moment is already turned
    // away.
    this.toggling = { id: group.id, on };
    const { uid } = this.user();
    const change = on ? this.memberships.addMember(uid, group, 'group') : this.memberships.removeMember(uid, group.id ?? '');
    // A refused change is shown as a message here and does not throw. If it did, the next line
    // would be skipped and the switches would stay disabled.
    await this.ui.report(this.ui.busyIfSlow(change));
    // From here the switch follows the stored list again: it keeps the new state after a success
    // and falls back after a refusal.
    this.toggling = null;
  }
}

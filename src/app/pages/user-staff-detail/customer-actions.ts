import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { engagementPath } from '../../../records/content';
import type { CustomerNote } from '../../../records/customer-note';
import { rewardLogsPath } from '../../../records/reward-program';
import type { SessionLog } from '../../../records/session-log';
import type { StaffNote } from '../../../records/staff-note';
import type { StaffTask } from '../../../records/staff-task';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { type Inputs, Overlays } from '../../services/overlays/overlays.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import type { Contact, UserStaffCrudNotePage } from '../user-staff-crud-note/user-staff-crud-note.page';

const editor = () => import('../user-staff-crud-note/user-staff-crud-note.page').then((file) => file.UserStaffCrudNotePage);

/** What staff do with the records of the customer whose page this is, whoever else is open beside him. */
@Injectable()
export class CustomerActions {
  private readonly database = inject(Database);
  private readonly detail = inject(UserDetailService);
  private readonly groups = inject(GroupsService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly rewards = inject(RewardProgramsService);
  private readonly ui = inject(UiFeedbackService);
  readonly uid: string = inject(ActivatedRoute).snapshot.params['uid'];

  /** Opens the page of a record, which takes it from there. */
  show<Field extends 'selectedOrder' | 'selectedBooking' | 'selectedSubscription' | 'selectedFormSubmission'>(
    field: Field,
    record: UserDetailService[Field],
    page: string,
  ): void {
    this.detail[field] = record;
    void this.nav.navigateForward(page);
  }

  /** Pages below the customer's own address know him by it. */
  go(page: string): void {
    void this.nav.navigateForward(`/controls/users/${this.uid}/${page}`);
  }

  crudCustomerNote(note: CustomerNote): void {
    this.detail.editNote = { uid: this.uid, note };
    this.go('edit/note');
  }

  addNote = () => this.openEditor({ mode: 'add' });
  loadStaffNote = (note: StaffNote) => this.openEditor({ mode: 'edit', note });
  addTask = () => this.openEditor({ mode: 'add', taskOnly: true });
  loadStaffTask = (task: StaffTask) => this.openEditor({ mode: 'edit', taskOnly: true, task });
  /** The note that a contact leaves is begun for staff. */
  autoNote = (autoMode: Contact) => this.openEditor({ mode: 'add', autoMode });

  private async openEditor(inputs: Inputs<UserStaffCrudNotePage>): Promise<void> {
    await this.overlays.openModal(editor, { uid: this.uid, ...inputs });
  }

  async launchGroupManager(): Promise<void> {
    const load = () => import('../user-staff-groups/user-staff-groups.page').then((file) => file.UserStaffGroupsPage);
    await this.overlays.openModal(load, { user: { uid: this.uid } });
  }

  async deleteUserGroup(id: string | null): Promise<void> {
    if (!(await this.ui.confirm('Delete', 'Do you wish to remove this user from this group', 'Delete'))) return;
    await this.ui.report(this.groups.removeMember(this.uid, id ?? ''));
  }

  async deleteEngagement(id: string | null): Promise<void> {
    if (await this.ui.confirmDelete('record')) await this.ui.report(this.database.remove(`${engagementPath(this.uid)}/${id}`));
  }

  /** Adds to what the customer holds of a programme, or takes from it, and keeps a log of it. */
  async addStamps(amount: number | null): Promise<void> {
    if (!amount) return;
    const programs = this.rewards.programs.map(({ id, name }) => ({ value: id, label: name }));
    const program = await this.ui.choose('Select', programs, null);
    if (!program) return;
    void this.rewards.addStamps([program], this.uid, amount);
    await this.ui.report(this.database.add(rewardLogsPath(this.uid), { amount, time: new Date(), program }));
  }

  async displayLog(logRecord: SessionLog): Promise<void> {
    const load = () => import('../staff-controls-logs/staff-controls-logs.page').then((file) => file.StaffControlsLogsPage);
    await this.overlays.openModal(load, { display: 'displaylogs', logRecord });
  }
}

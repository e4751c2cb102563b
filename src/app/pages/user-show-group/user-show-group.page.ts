import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { customerMessage, supportPath } from '../../../records/support-message';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { whileShown } from '../../components/while-shown';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** One group, which a customer joins, leaves or asks to join. A link opens it even for whom the list leaves it out. */
@Component({ standalone: false, templateUrl: './user-show-group.page.html' })
export class UserShowGroupPage {
  readonly auth = inject(AuthService);
  private readonly memberships = inject(GroupsService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly analytics = inject(AnalyticsService);
  private readonly gid = inject(ActivatedRoute).snapshot.paramMap.get('gid') ?? '';
  /** Undefined until it has been read. */
  group: UserGroup | null | undefined;

  constructor() {
    whileShown(() => this.database.live<UserGroup>(`${USER_GROUP.path}/${this.gid}`).subscribe((group) => (this.group = group)));
  }

  get member(): boolean {
    return this.memberships.checkIfUserIsInGroup(this.gid);
  }

  async toggleGroup(group: UserGroup): Promise<void> {
    if (this.member) await this.leave(group);
    else if (group.allowSelfAdd) await this.join(group);
  }

  async sendGroupJoinRequest(group: UserGroup): Promise<void> {
    const customer = this.auth.userObject;
    if (!customer) return;
    this.tell('send_joinrequest_group');
    const message =
      'Would you like to send a join request for this group? Your request will be sent via our support chat & staff will consider your request asap.';
    if (!(await this.ui.confirm('Join Request', message, 'Send'))) return;
    const request = customerMessage(customer, `Please consider adding me to "${group.name}"`, new Date());
    await this.report(this.database.add(supportPath(customer.uid), request), `Sent join request for: ${group.name}`);
  }

  private async join(group: UserGroup): Promise<void> {
    if (!this.auth.uid) return;
    const joined = await this.report(this.memberships.addMember(this.auth.uid, group, 'group'), `Added to group: ${group.name}`);
    if (joined) this.tell('self_add_to_group');
  }

  private async leave(group: UserGroup): Promise<void> {
    if (!this.auth.uid) return;
    this.tell('remove_from_group');
    const warning = group.allowSelfAdd ? '' : ' Rejoining will require staff approval.';
    if (!(await this.ui.confirm('Remove', `Are you sure you want to remove yourself from this group?${warning}`, 'Okay'))) return;
    await this.report(this.memberships.removeMember(this.auth.uid, this.gid), `Removed from group: ${group.name}`);
  }

  /** Says what happened once it has, until the customer closes it. */
  private report(work: Promise<unknown>, success: string): Promise<boolean> {
    return this.ui.report(work, () => this.ui.presentToastWithOptions(success, true, 'Ok'));
  }

  private tell(event: string): void {
    this.analytics.sendEvent(event, this.gid, null, null, { group_id: this.gid });
  }
}

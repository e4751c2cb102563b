import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';

import { type NotificationProgram, staffNotices, topicOf } from '../../../records/notification-program';
import { givesPower } from '../../../records/user';
import { AuthService } from '../../services/auth/auth.service';
import { Device } from '../../services/device/device.service';
import { FcmService } from '../../services/fcm/fcm.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { NotificationService } from '../../services/notification/notification.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Customers subscribe to programmes; staff say of which locations they want to hear. */
@Component({
  standalone: false,
  templateUrl: './notification-subscribe.page.html',
  styles: `
    :not(.wrapped) > :is(.header, .subheader) {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class NotificationSubscribePage {
  readonly auth = inject(AuthService);
  /** Only phones follow a topic by themselves. */
  readonly device = inject(Device);
  readonly locations = inject(LocationService);
  private readonly notifications = inject(NotificationService);
  private readonly groups = inject(GroupsService);
  private readonly fcm = inject(FcmService);
  private readonly ui = inject(UiFeedbackService);

  readonly forStaff = inject(Router).url.startsWith('/staffnotifications');
  /** Rows show all that they say, not only one line. */
  wrapped = false;

  get loading(): boolean {
    return this.notifications.loading || this.auth.loadingGroups;
  }

  /** Nobody may join one that was imported under the id of a role. */
  get programs(): NotificationProgram[] {
    return this.notifications.notificationTopics.filter((program) => !givesPower(program.id ?? '') && this.auth.passes(program));
  }

  checkIfInGroup(id: string): boolean {
    return this.auth.mygroups.includes(id);
  }

  /** The device follows the programme's topic, and the profile remembers it. */
  async toggleNotificationTopicSubscriptions(event: Event, program: NotificationProgram): Promise<void> {
    event.stopPropagation();
    const [{ uid }, { id, name }] = [this.auth, program];
    if (!uid || !id) return;
    const joins = !this.checkIfInGroup(id);
    const outcome = await this.ui.busy(this.change(uid, program, joins));
    if (outcome === 'refused') return this.ui.presentToastWithOptions('Unable to update push notifications on this device.', true, 'Ok');
    const kept = outcome === 'kept';
    if (joins) {
      const message = kept
        ? `You are now subscribed to ${name} notifications.`
        : 'Failed to save subscription on your profile however you will recieve notifications.';
      await this.ui.presentAlert('Subscribed', '', message);
    } else {
      const message = kept
        ? `You are now unsubscribed from ${name} notifications.`
        : 'Failed to save changes on your profile however you will no longer recieve notifications.';
      await this.ui.presentAlert('Unsubscribed', '', message);
    }
  }

  /** For this device alone. */
  forceSubscribe({ id }: NotificationProgram): void {
    void this.fcm.joinTopic(topicOf(id ?? ''));
  }

  forceUnsubscribe({ id }: NotificationProgram): void {
    void this.fcm.leaveTopic(topicOf(id ?? ''));
  }

  async toggleStaffNotification(location: string): Promise<void> {
    const { uid } = this.auth;
    if (!uid) return;
    const notices = staffNotices(location);
    const on = !this.checkIfInGroup(notices.id as string);
    const work = on ? this.groups.addMember(uid, notices) : this.groups.removeMember(uid, notices.id as string);
    const [title, state] = on ? ['Notifications On', 'enabled'] : ['Notifications Off', 'disabled'];
    await this.ui.report(work, [title, `Staff notifications are now ${state} for your account`]);
  }

  private async change(uid: string, program: NotificationProgram, joins: boolean): Promise<'kept' | 'lost' | 'refused'> {
    const id = program.id as string;
    const done = await (joins ? this.fcm.joinTopic(topicOf(id)) : this.fcm.leaveTopic(topicOf(id)));
    if (!done) return 'refused';
    try {
      await (joins ? this.groups.addMember(uid, program, 'notifications') : this.groups.removeMember(uid, id));
      return 'kept';
    } catch (error) {
      console.error(error);
      return 'lost';
    }
  }
}

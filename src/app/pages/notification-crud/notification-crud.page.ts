import { Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';

import { environment } from '../../../environments/environment';
import type { Channels } from '../../../records/channels';
import { CONTENT } from '../../../records/content';
import { NOTIFICATION, NOTIFICATION_AUDIENCES, type NotificationItem } from '../../../records/notification';
import { REWARD_PROGRAM } from '../../../records/reward-program';
import type { Stored } from '../../../records/stored';
import { utcTime } from '../../../rules/schedule';
import { inZone } from '../../../rules/time';
import { readyChannels } from '../../components/channels/channels.component';
import { recordEditor } from '../../components/record-editor/record-editor';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { notificationReach } from './reach';

/** A composer that is opened for one channel sends that way alone. */
const MODES: Partial<Record<string, Channels>> = {
  push: { push: true, email: false, sms: false },
  email: { push: false, email: true, sms: false },
  sms: { push: false, email: false, sms: true },
};

/** Staff write to many customers at once, now or at a time to come. */
@Component({ standalone: false, templateUrl: './notification-crud.page.html', styleUrl: './notification-crud.page.scss' })
export class NotificationCrudPage {
  readonly groups = inject(GroupsService);
  readonly locations = inject(LocationService);
  readonly theme = inject(ThemeService);
  private readonly database = inject(Database);
  private readonly reach = notificationReach();
  private readonly ui = inject(UiFeedbackService);

  /** A composer that was left open is the same one for the next channel. */
  readonly mode = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((asked) => asked.get('mode'))), { initialValue: null });
  readonly ready = readyChannels();
  readonly appName = environment.appName;
  rewards: Stored[] = [];
  content: Stored[] = [];
  showPreview = false;

  /** When it shall go out; at once without it. */
  time: Date | null = null;
  readonly min = new Date();
  readonly max = inZone(this.min).add(3, 'months').toDate();

  readonly editor = recordEditor(NOTIFICATION, {
    titled: () => [this.mode(), 'notification'].filter(Boolean).join(' '),
    back: 'controls/marketing',
    ask: { add: (item) => this.question(item) },
    canAdd: ({ title, description }) => !!title && !!description,
    prepare: (item, act) => act === 'add' && Object.assign(item, MODES[this.mode() ?? ''], this.schedule()),
  });

  constructor() {
    const follow = (path: string, set: (found: Stored[]) => void) => this.database.liveList(path).pipe(takeUntilDestroyed()).subscribe(set);
    follow(REWARD_PROGRAM.path, (found) => (this.rewards = found));
    follow(CONTENT.path, (found) => (this.content = found));
  }

  /** What customers are in: groups, and the programmes that they have subscribed to. */
  get joined() {
    return [...this.groups.groups, ...this.groups.notificationtopics];
  }

  get audiences() {
    const needed: Partial<Record<string, unknown[]>> = {
      location: this.locations.locations,
      userGroup: this.joined,
      subscribedGroup: this.groups.subscribables,
    };
    return NOTIFICATION_AUDIENCES.filter(({ value }) => needed[value]?.length !== 0);
  }

  /** What has to be set up before anything can be sent this way. */
  get missing(): { message: string; route: string } | null {
    const { emailSetUp, smsSetUp } = this.ready();
    if (this.mode() === 'sms' && !smsSetUp)
      return {
        message: 'To use your app for sms marketing you must create and link a twilio account. Press here to add your twilio api keys.',
        route: '/setupTwilio',
      };
    if (this.mode() === 'email' && !emailSetUp)
      return {
        message:
          'To use your app for email marketing you must create and link a sendgrid account. Press here to get add your sendgrid api keys.',
        route: '/setupEmail',
      };
    return null;
  }

  /** Without a connection nobody can say how many there are. */
  private async question(item: NotificationItem): Promise<string> {
    const reached = await this.ui.busyIfSlow(this.reach(item)).catch(() => null);
    const people = reached === 0 ? 'nobody' : reached === 1 ? 'one person' : `${reached} people`;
    const phones = reached && this.mode() === 'sms' ? ', if their profile has a phone number' : '';
    return `Add ${NOTIFICATION.noun}?${reached === null ? '' : ` It reaches ${people}${phones}.`}`;
  }

  private schedule(): Partial<NotificationItem> {
    const { time } = this;
    return { status: time ? 'scheduled' : 'sent', scheduledTime: time, hhmmutc: time && utcTime(time) };
  }
}

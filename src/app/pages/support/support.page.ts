import { Component, inject } from '@angular/core';
import { catchError, concatMap, EMPTY, filter, ignoreElements, map, merge, of, switchMap } from 'rxjs';

import { environment } from '../../../environments/environment';
import { customerMessage, type SupportMessage, supportPath } from '../../../records/support-message';
import { badgesPath, type UserBadges } from '../../../records/user';
import type { ChatLine } from '../../../rules/chat';
import { MINUTE } from '../../../rules/duration';
import { typedNumber } from '../../../rules/typed-number';
import { chat, type ChatDraft } from '../../components/chat/chat';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { NativeCalendarService } from '../../services/nativeCalendar/nativeCalendar.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { SupportService } from '../../services/support/support.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The customer's side of the chat with the business. */
@Component({ standalone: false, templateUrl: './support.page.html', styleUrl: './support.page.scss' })
export class SupportPage {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(AuthService);
  private readonly calendar = inject(NativeCalendarService);
  private readonly database = inject(Database);
  private readonly links = inject(LinksService);
  private readonly locations = inject(LocationService);
  private readonly pickers = inject(Pickers);
  private readonly support = inject(SupportService);
  private readonly ui = inject(UiFeedbackService);

  readonly now = new Date();
  readonly lastDay = new Date(2030, 11, 31, 23, 59);
  appointmentLength: number | null = 60;
  appointmentLocation: string | null = null;

  readonly chat = chat({
    read: (limit) => this.auth.account.pipe(switchMap((uid) => (uid ? this.open(uid, limit) : of([])))),
    first: 20,
    thread: () => supportPath(this.auth.uid ?? ''),
    send: (draft) => this.send(draft),
    types: ['image', 'appointment'],
    pickImage: () => this.pickers.myImage(),
    open: (line) => this.links.followIn(line.text),
    addToCalendar: (line) => this.addToCalendar(line),
  });

  private open(uid: string, limit: number) {
    void this.ui.closeToast(); // it may have led here, and would lie over the latest message
    const lines = this.support.follow(uid, uid, { orderBy: ['-sentAt'], limit });
    return merge(lines.pipe(map((found) => found.reverse())), this.see(uid));
  }

  /** Whoever has the chat open sees what is new in it. Ends with a refusal, which would be answered for ever. */
  private see(uid: string) {
    const path = badgesPath(uid);
    return this.database.live<UserBadges>(path).pipe(
      filter((badges) => badges?.newSupportMessages !== 0),
      concatMap(() => this.database.merge(path, { newSupportMessages: 0 })),
      catchError((error: unknown) => (console.error(error), EMPTY)),
      ignoreElements(),
    );
  }

  private send({ type, content }: ChatDraft): Promise<void> | null {
    const customer = this.auth.userObject;
    const proposed = type === 'appointment' ? this.proposal(content) : content;
    if (!customer || !proposed) return null;
    const sending = this.support.send(customerMessage(customer, proposed, new Date(), type));
    this.analytics.sendEvent('send', 'support_message', null, null, { type: 'support_message' });
    return sending;
  }

  /** Null while nobody could know where to meet. */
  private proposal(content: string): SupportMessage['messageContent'] | null {
    const location = this.appointmentLocation || this.returnLocationString();
    return location === null ? null : { content, length: this.appointmentLength, location };
  }

  returnLocationString(): string | null {
    const address = this.locations.returnLocationObjectFromId(this.auth.getCurrentActiveLocationLid())?.address;
    if (!address) return null;
    const { streetAddress, city, postcode, state, country } = address;
    return [streetAddress, city, postcode, state, country].filter(Boolean).join(' ');
  }

  async setCustomLocation(): Promise<void> {
    const field = { name: 'location', placeholder: 'location', value: this.appointmentLocation };
    const typed = await this.ui.prompt('Propose Location', [field], 'Ok', 'If not set the business location will be used.');
    if (typed) this.appointmentLocation = typed['location'];
  }

  setLength(typed: string | null | undefined): void {
    const minutes = typedNumber(typed ?? '');
    if (!typed) this.appointmentLength = null;
    else if (minutes >= 0) this.appointmentLength = minutes;
  }

  get start(): Date {
    return new Date(this.chat.draft.content);
  }

  set start(time: Date) {
    this.chat.draft.content = time.toISOString();
  }

  addToCalendar({ proposal }: ChatLine): void {
    if (!proposal?.start) return;
    const end = new Date(+proposal.start + (proposal.length ?? 0) * MINUTE);
    void this.calendar.createEvent(environment.appName, null, proposal.start, end);
  }
}

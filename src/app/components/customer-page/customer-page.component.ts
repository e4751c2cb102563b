import { booleanAttribute, Component, EventEmitter, inject, Input, Output } from '@angular/core';

import { AuthService, type Notice } from '../../services/auth/auth.service';
import type { PageList } from '../cards/visible-records';

const NONE: Notice = { heading: 'None', message: null, route: null };

/**
 * The frame of a customer screen. Its content stands in one of the layout classes `cards`, `halves` or `column` and appears once nothing is
 * `loading`. A page of records gives them as its `list`, a page of one record gives that as its `record`: then the frame says itself what is
 * loading, "Restricted" or "None", and leads on. A list is called by its container. An action in the bars shows when the page listens to it
 * and its icon is not null; further buttons are marked `start` or `end`, and `below` is what stays in sight under the content.
 */
@Component({
  selector: 'app-customer-page',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    <ion-header>
      <app-navbar
        [defaultBack]="back ?? 'zuvo'"
        [forceBack]="forceBack"
        [forceMenu]="forceMenu"
        [optionIcon]="optionIcon ?? ''"
        [optionLabel]="optionLabel"
        [optionEmit]="optionPress.observed && !!optionIcon"
        [utilityIcon]="utilityIcon ?? 'more'"
        [utilityLabel]="utilityLabel"
        [utilityRoute]="utilityRoute"
        [utilityEmit]="utilityPress.observed && !!utilityIcon"
        (optionPress)="optionPress.emit()"
        (utilityPress)="utilityPress.emit()"
      >
        <ng-content select="[start]" ngProjectAs="[start]" />
        <ng-content select="[end]" ngProjectAs="[end]" />
      </app-navbar>
      <app-headingbar
        [heading]="heading || (record === null && !waiting ? 'Not Found' : '')"
        [name]="name ?? list?.container?.name ?? null"
        [icon]="icon"
        (utilityPress)="headingPress.emit()"
      />
    </ion-header>
    <ion-content [class]="staff ? 'staff' : 'contentbg'" [color]="color ?? undefined">
      @if (waiting) {
        <app-loading />
      } @else if (notice; as it) {
        <app-card-list>
          <app-notice-card
            [heading]="it.heading"
            [message]="it.message ?? (it.heading === 'None' ? none : null)"
            [route]="it.route || noticeRoute || back"
          />
        </app-card-list>
      } @else {
        <ng-content />
      }
    </ion-content>
    <ng-content select="[below]" />
    @if (tabs) {
      <ion-footer><app-tabbar /></ion-footer>
    }
  `,
})
export class CustomerPageComponent {
  private readonly auth = inject(AuthService);
  @Input({ required: true }) heading!: string;
  /** Of what the page shows, once it is known: it comes before the title that the page has in a menu. */
  @Input() name: string | null = null;
  @Input() icon = 'information-circle';
  /** Where the back button leads without a history. */
  @Input() back: string | null = null;
  @Input({ transform: booleanAttribute }) tabs = false;
  /** On the ground of staff screens. */
  @Input({ transform: booleanAttribute }) staff = false;
  /** Of the page's own ground, in place of the theme's. */
  @Input() color: string | null = null;
  @Input() loading = false;
  @Input() list: PageList | null = null;
  /** Undefined until it has been read, null where there is none. */
  @Input() record: object | null | undefined = {};
  /** Whether the record's own page is closed too to whom its audience leaves out. */
  @Input({ transform: booleanAttribute }) guarded = false;
  /** What an empty list says, unless staff have written that for its container. */
  @Input() none: string | null = null;
  /** Where "Restricted" and "None" lead, unless staff have chosen that; without it where the back button does. */
  @Input() noticeRoute: string | null = null;
  @Input({ transform: booleanAttribute }) forceMenu = false;
  @Input({ transform: booleanAttribute }) forceBack = false;
  /** Beside the back button. */
  @Input() optionIcon: string | null = 'more';
  @Input() optionLabel = 'Options';
  @Output() readonly optionPress = new EventEmitter<void>();
  /** At the end of the bar, in place of the utility menu. */
  @Input() utilityIcon: string | null = 'more';
  @Input() utilityRoute: string | null = null;
  @Output() readonly utilityPress = new EventEmitter<void>();
  @Input() utilityLabel = '';
  /** A tap on the page's name. */
  @Output() readonly headingPress = new EventEmitter<void>();

  /** Memberships arrive after the records: until then nobody reads that something is not for him. */
  get waiting(): boolean {
    const { list, record } = this;
    if (this.loading || record === undefined) return true;
    return list ? !list.records : this.guarded && this.auth.loadingGroups && !!this.notice;
  }

  /** The audience is asked whenever the screen is drawn. */
  get notice(): Notice | null {
    const { list, record } = this;
    if (list) return list.records?.length ? null : list.container.notice;
    if (!record) return NONE;
    return this.guarded ? this.auth.refusal(record) : null;
  }
}

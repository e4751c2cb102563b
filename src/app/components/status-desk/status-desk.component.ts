import { Component, input } from '@angular/core';

import type { HelpTopic } from '../../../records/maker-app';
import type { DeskRecord, StatusDesk } from './status-desk';

/** The frame of a desk around the page's own rows: `<ion-item-sliding class="panel">` each. What is marked `bar` stands over the statuses. */
@Component({
  selector: 'app-status-desk',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @let it = desk();
    <app-staff-page [title]="title()" [back]="back()" [help]="help()" [loading]="!it.records">
      <ng-container end>
        <ng-content select="[end]" />
        @if (searchable()) {
          <ion-button
            [icon]="it.searching ? 'close' : 'search'"
            aria-label="Search"
            [aria-pressed]="it.searching"
            (click)="it.searching = !it.searching"
          />
        }
      </ng-container>
      @if (it.searching && it.statuses.length) {
        <div class="statusbar">
          <ng-content select="[bar]" />
          @for (status of it.statuses; track $index) {
            @let chosen = it.status === status.name;
            @if (status.icon) {
              <ion-button
                size="small"
                [fill]="chosen ? 'solid' : 'clear'"
                [icon]="status.icon"
                [attr.aria-label]="status.name"
                [aria-pressed]="chosen"
                (click)="it.filterByStatus(status.name)"
              />
            } @else {
              <ion-chip role="button" [outline]="chosen" [attr.aria-pressed]="chosen" (click)="it.filterByStatus(status.name)">
                @if (chosen || it.status === null) {
                  <ion-icon name="checkmark" />
                }
                <ion-label>{{ status.name }}</ion-label>
              </ion-chip>
            }
          }
        </div>
      }
      @if (it.records?.length) {
        <div class="cards desk" [class.shifting]="it.shifting">
          @if (it.earlier.mayHaveMore && !pastHidden()) {
            <app-show-more [list]="it.earlier" />
          }
          <ng-content />
          <app-show-more [list]="it" />
        </div>
      } @else {
        <div class="empty" [attr.role]="emptyRoute() && 'link'" [routerLink]="emptyRoute()">
          <ion-icon name="reader-outline" />{{ empty() }}
        </div>
      }
    </app-staff-page>
  `,
})
export class StatusDeskComponent<T extends DeskRecord> {
  readonly desk = input.required<StatusDesk<T>>();
  readonly title = input.required<string>();
  readonly empty = input.required<string>();
  /** Where something can be done about it. */
  readonly emptyRoute = input<string | null>(null);
  readonly searchable = input(true);
  /** Then nothing is offered before the first record. */
  readonly pastHidden = input(false);
  readonly back = input('controls');
  readonly help = input<HelpTopic>();
}

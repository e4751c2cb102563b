import { Component, input } from '@angular/core';

import type { Stored } from '../../../records/stored';
import type { RecordList } from './record-list';

/** The frame of a staff list. Without rows of the page's own it draws the usual ones. */
@Component({
  selector: 'app-record-list',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @let it = list();
    <app-staff-page [title]="title()" [back]="back()" [help]="it.kind.help">
      <ng-container start><ng-content select="[start]" /></ng-container>
      <ng-container end>
        <ng-content select="[end]" />
        @if (it.dragged) {
          <ion-button aria-label="Save order" (click)="it.saveOrder()"><ion-icon slot="icon-only" name="save" /></ion-button>
        }
        <ion-button aria-label="Add" (click)="it.add()"><ion-icon slot="icon-only" name="add" /></ion-button>
      </ng-container>
      <div class="column">
        @if (it.differs.filter; as filter) {
          <div class="panel">
            <ion-item button lines="none" [detail]="false" (click)="it.chooseContainer()">
              <ion-label>{{ filter.label }} {{ it.containerName }}</ion-label
              ><ion-icon slot="end" name="filter" aria-hidden="true" />
            </ion-item>
          </div>
        }
        @if (!it.records) {
          <ion-spinner class="itemloadingspinner" name="crescent" />
        } @else if (it.matching.length) {
          <div class="panel">
            <ion-reorder-group [disabled]="it.matching.length < 2" (ionReorderEnd)="it.move($event)">
              <ng-content>
                @for (record of it.shown; track record.id) {
                  <app-record-row [list]="it" [record]="record">{{ $any(record)[it.kind.title] | capitals }}</app-record-row>
                }
              </ng-content>
            </ion-reorder-group>
          </div>
          @if (it.matching.length > it.drawn) {
            <ion-infinite-scroll (ionInfinite)="it.more(); $event.target.complete()"><ion-infinite-scroll-content /></ion-infinite-scroll>
          }
        } @else {
          <div class="empty"><ion-icon name="reader-outline" aria-hidden="true" />{{ empty() }}</div>
        }
      </div>
    </app-staff-page>
  `,
})
export class RecordListComponent<T extends Stored> {
  readonly list = input.required<RecordList<T>>();
  readonly title = input.required<string>();
  readonly back = input('controls');
  readonly empty = input('None');
}

/** One row: what the page writes into it, buttons marked `end`, edit, and the handle to drag it. */
@Component({
  selector: 'app-record-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-label
        ><h2><ng-content /></h2
      ></ion-label>
      <ng-content select="[end]" />
      <ion-button fill="clear" aria-label="Edit" (click)="list().edit(record())"><ion-icon slot="icon-only" name="brush" /></ion-button>
      @if (list().matching.length > 1) {
        <ion-reorder slot="end" />
      }
    </ion-item>
  `,
})
export class RecordRowComponent<T extends Stored> {
  readonly list = input.required<RecordList<T>>();
  readonly record = input.required<T>();
}

import { booleanAttribute, Component, computed, input } from '@angular/core';

import { titleOf } from '../../../records/kind';
import type { Stored } from '../../../records/stored';
import { LongListComponent } from '../long-list/long-list.component';
import type { RecordList } from './record-list';

/** The frame of a staff list. Without rows of the page's own it draws the usual ones; all are drawn as in `app-long-list`. */
@Component({
  selector: 'app-record-list',
  standalone: false,
  host: { class: 'ion-page' },
  providers: [{ provide: LongListComponent, useExisting: RecordListComponent }],
  template: `
    @let it = list();
    <app-staff-page [title]="title()" [back]="back()" [help]="it.kind.help" [loading]="!it.all">
      <ng-container start>
        <ng-content select="[start]" />
        @if (it.dragged) {
          <ion-button icon="save" aria-label="Save order" (click)="it.saveOrder()" />
        }
      </ng-container>
      <ng-container end>
        <ng-content select="[end]" />
        @if (it.containers.length) {
          <ion-button
            [icon]="it.filtering ? 'close' : 'search'"
            aria-label="Filter"
            [aria-pressed]="it.filtering"
            (click)="it.filtering = !it.filtering"
          />
        }
        <ion-button icon="add-circle" aria-label="Add" (click)="it.add()" />
      </ng-container>
      <div class="column">
        @if (it.filtering && it.differs.filter; as filter) {
          <div class="panel filter">
            <ion-item lines="none">
              <ion-label>
                {{ filter.label }}
                <ion-chip role="button" (click)="it.chooseContainer()">{{ it.containerName }}</ion-chip>
              </ion-label>
              <ion-button icon="list-box" [attr.aria-label]="filter.header" [routerLink]="'/' + filter.kind.list" />
            </ion-item>
          </div>
        }
        @if (it.shown.length) {
          <div class="panel">
            <ion-reorder-group [disabled]="!it.movable" (ionReorderEnd)="it.move($event)">
              <ng-content>
                @for (record of it.shown | inSteps; track record.id) {
                  <app-record-row [list]="it" [record]="record">{{ titleOf(record, it.kind) | capitals }}</app-record-row>
                }
              </ng-content>
            </ion-reorder-group>
          </div>
          @if (it.shown.length > drawn) {
            <div class="listend"><i #end></i></div>
          }
        } @else {
          <div class="empty"><ion-icon name="reader-outline" />{{ empty() }}</div>
        }
      </div>
    </app-staff-page>
  `,
  styles: `
    // In view wherever in the list it is opened.
    .filter {
      position: sticky;
      top: 8px;
      z-index: 2;
    }
  `,
})
export class RecordListComponent<T extends Stored> extends LongListComponent {
  readonly list = input.required<RecordList<T>>();
  readonly title = input.required<string>();
  readonly back = input('controls');
  readonly empty = input('None');
  readonly titleOf = titleOf;
}

/** One row: what the page writes into it, buttons marked `end`, edit, and the handle to drag it. */
@Component({
  selector: 'app-record-row',
  standalone: false,
  template: `
    <ion-item [appExport]="exportedByRow() ? exported() : null">
      <ion-label>
        <h2 [appExport]="exportedByRow() ? null : exported()"><ng-content /></h2>
        @if (line()) {
          <p>{{ line() }}</p>
        }
      </ion-label>
      <ng-content select="[end]" />
      <ion-button icon="brush" aria-label="Edit" (click)="list().edit(record())" />
      @if (list().movable) {
        <ion-reorder slot="end" />
      }
    </ion-item>
  `,
})
export class RecordRowComponent<T extends Stored> {
  readonly list = input.required<RecordList<T>>();
  readonly record = input.required<T>();
  /** Second, quiet line. */
  readonly line = input<string | null>(null);
  /** Taps on the whole row and its buttons count for publishing, not only those on the name. */
  readonly exportedByRow = input(false, { transform: booleanAttribute });
  /** Kinds with a name in the maker's library are published from here. */
  readonly exported = computed(() => {
    const { asset } = this.list().kind;
    return asset ? { type: asset, record: this.record() } : null;
  });
}

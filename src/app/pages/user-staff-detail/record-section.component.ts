import { Component, computed, effect, input, linkedSignal, model, signal } from '@angular/core';

import type { Stored } from '../../../records/stored';
import type { CustomerSection, Row } from './sections';

/** One kind of a customer's records. While it is closed it reads nothing and draws nothing but its heading. */
@Component({
  selector: 'app-record-section',
  standalone: false,
  template: `
    @let it = section();
    <app-section [title]="it.title" [folds]="true" [(open)]="open">
      @if (open() && it.archives) {
        <ion-button
          end
          [icon]="archived() ? 'eye-off' : 'eye'"
          aria-label="Archived notes"
          [aria-pressed]="archived()"
          (click)="archived.set(!archived())"
        />
      }
      @if (open() && it.add; as add) {
        <ion-button end icon="add-circle" aria-label="Add" (click)="add()" />
      }
      @if (open()) {
        @let all = shown();
        @if (all) {
          <app-long-list>
            @for (record of all | inSteps; track record.id) {
              @let row = this.row(record);
              @let tap = row.whole ? undefined : it.tap;
              <ion-item [button]="!!tap" [detail]="!!tap" [color]="row.shaded ? 'light' : undefined" (click)="tap && tap(record)">
                @if (row.icon) {
                  <ion-icon slot="start" [name]="row.icon" />
                }
                <ion-label>
                  @if (row.text) {
                    <pre>{{ row.text }}</pre>
                  } @else if (row.struck) {
                    <s>{{ row.title }}</s>
                  } @else {
                    {{ row.title }}
                  }
                  @for (line of row.lines; track $index) {
                    <p>{{ line }}</p>
                  }
                </ion-label>
                @if (row.done) {
                  <ion-icon slot="end" name="checkmark" aria-label="complete" />
                }
                @for (chip of row.chips; track $index) {
                  <ion-chip slot="end">{{ chip }}</ion-chip>
                }
                @if (it.remove && (!it.removable || it.removable(record))) {
                  <ion-button slot="end" icon="trash" aria-label="Delete" (click)="it.remove(record)" />
                }
              </ion-item>
            }
          </app-long-list>
          @if (it.steps && all.length === limit()) {
            <ion-item lines="none">
              <ion-button class="more" icon="add" aria-label="More" (click)="limit.set(all.length + it.steps)" />
            </ion-item>
          }
          @if (it.adjust; as adjust) {
            <app-number-row label="Adjustment Number" placeholder="1" [empty]="null" [(value)]="amount">
              <ion-button end slot="end" icon="add-circle" aria-label="Adjust" [disabled]="!amount()" (click)="adjust(amount())" />
            </app-number-row>
          }
        } @else {
          <ion-item lines="none"><app-loading /></ion-item>
        }
      }
    </app-section>
  `,
  styles: `
    :host {
      display: contents;
    }
    .more {
      margin: 0 auto;
    }
    pre {
      margin: 0;
      white-space: pre-wrap;
      font-size: 12px;
    }
  `,
})
export class RecordSectionComponent {
  readonly section = input.required<CustomerSection>();
  /** Whether archived records are shown; the sections that hold some share it. */
  readonly archived = model.required<boolean>();

  readonly open = signal(false);
  readonly limit = linkedSignal(() => this.section().steps);
  readonly amount = signal<number | null>(1);
  private readonly records = signal<Stored[] | null>(null);
  readonly shown = computed(() =>
    this.section().archives && !this.archived() ? this.records()?.filter((record) => !Reflect.get(record, 'archived')) : this.records(),
  );

  constructor() {
    effect((ended) => {
      if (!this.open()) return this.records.set(null);
      const reading = this.section()
        .read(this.limit())
        .subscribe((records) => this.records.set(records));
      ended(() => reading.unsubscribe());
    });
  }

  /** What a customer has stored himself may be nonsense, and keeps no other record from being shown. */
  row(record: Stored): Row {
    const { row, drawable } = this.section();
    const unreadable = { title: `unreadable: ${record.id}`, whole: true };
    try {
      return drawable?.(record) === false ? unreadable : row(record);
    } catch {
      return unreadable;
    }
  }
}

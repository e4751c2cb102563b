import { booleanAttribute, Component, input, model } from '@angular/core';

import type { Entries } from './entry-list';

/** A section with the entries of a list: rows before and after them are marked `first` and `last`, further buttons of the heading `end`. */
@Component({
  selector: 'app-entries',
  standalone: false,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
  template: `
    <app-section [title]="heading()" [hint]="hint()" [folds]="folds()" [(open)]="open">
      <ng-container end>
        <ng-content select="[end]" />
        <ion-button icon="add-circle" [attr.aria-label]="'Add ' + noun()" (click)="add()" />
      </ng-container>
      <ng-content select="[first]" />
      @if (entries().list.length) {
        <app-sortable [list]="entries().list"><ng-content /></app-sortable>
      } @else {
        <ion-item lines="none">
          <ion-label>
            {{ none() }}
            @if (warning()) {
              <p>{{ warning() }}</p>
            }
          </ion-label>
        </ion-item>
      }
      <ng-content select="[last]" />
    </app-section>
  `,
})
export class EntriesComponent<E> {
  readonly heading = input.required<string>();
  readonly hint = input('');
  readonly entries = input.required<Entries<E>>();
  /** What the buttons call one entry. */
  readonly noun = input('entry');
  readonly none = input('None');
  /** What comes of an empty list. */
  readonly warning = input('');
  readonly folds = input(false, { transform: booleanAttribute });
  readonly open = model(true);

  async add(): Promise<void> {
    this.open.set(true);
    await this.entries().add();
  }
}

/** One row: what the page writes into it, parts marked `start` and `end`, edit, delete where the modal has none, and the handle to drag it. */
@Component({
  selector: 'app-entry-row',
  standalone: false,
  template: `
    <ion-item>
      <ng-content select="[start]" />
      <ion-label><ng-content /></ion-label>
      <ng-content select="[end]" />
      @if (deletes()) {
        <ion-button slot="end" icon="trash" [attr.aria-label]="'Delete ' + noun()" (click)="entries().remove(place())" />
      }
      <ion-button slot="end" icon="brush" [attr.aria-label]="'Edit ' + noun()" (click)="entries().edit(place())" />
      @if (!fixed()) {
        <ion-reorder slot="end" />
      }
    </ion-item>
  `,
})
export class EntryRowComponent<E> {
  readonly entries = input.required<Entries<E>>();
  readonly place = input.required<number>();
  readonly noun = input('entry');
  readonly deletes = input(false, { transform: booleanAttribute });
  /** The order follows from something else. */
  readonly fixed = input(false, { transform: booleanAttribute });
}

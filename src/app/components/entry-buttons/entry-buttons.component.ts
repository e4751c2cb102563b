import { Component, input, output } from '@angular/core';

/** In the bar of whatever edits one record: adds a new one, or deletes and saves an existing one. */
@Component({
  selector: 'app-entry-buttons',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @if (mode() === 'add') {
      <ion-button icon="add-circle" aria-label="Add" [disabled]="!allowed()" (click)="add.emit()" />
    } @else {
      @if (deletes()) {
        <ion-button icon="trash" aria-label="Delete" [disabled]="!ready()" (click)="delete.emit()" />
      }
      <ion-button icon="save" aria-label="Save" [disabled]="!allowed()" (click)="save.emit()" />
    }
  `,
})
export class EntryButtonsComponent {
  readonly mode = input.required<'add' | 'edit'>();
  /** The record may be stored as it is. */
  readonly allowed = input(true);
  /** There is a record to delete. */
  readonly ready = input(true);
  readonly deletes = input(true);
  readonly add = output();
  readonly save = output();
  readonly delete = output();
}

import { Component, input, model } from '@angular/core';

import type { Containers } from '../record-editor/containers';
import type { JoinedGroup } from '../record-editor/joined-group';
import type { Stored } from '../../../records/stored';

/** Files the record of an editor in a container: a new record also in one that gets its name here. */
@Component({
  selector: 'app-container-row',
  standalone: false,
  template: `
    @let it = containers();
    @if (mode() === 'add') {
      <app-new-or-existing-row
        [label]="ask()"
        [options]="it.list | choices: it.kind.title : 'stored' : 'None'"
        [(value)]="value"
        [(newName)]="it.newName"
      />
    } @else if (it.list.length) {
      <app-select-row
        placeholder="select"
        [label]="label()"
        [options]="it.list | choices: it.kind.title : 'stored' : 'None'"
        [(value)]="value"
      />
    }
  `,
})
export class ContainerRowComponent<C extends Stored> {
  readonly mode = input.required<'add' | 'edit'>();
  /** What the row says about a new record, and about a stored one. */
  readonly ask = input.required<string>();
  readonly label = input.required<string>();
  readonly containers = input.required<Containers<C>>();
  readonly value = model.required<string | null>();
}

/** The one user group that customers join. */
@Component({
  selector: 'app-joined-group-row',
  standalone: false,
  host: { class: 'pair' },
  styles: ':host { --pair: 240px; }', // the label is a whole question
  template: `
    @let it = group();
    @if (mode() === 'add') {
      <app-text-row placeholder="..." [label]="label()" [(value)]="it.newName" />
    }
    @if (!it.newName && it.list.length) {
      <app-select-row
        placeholder="select"
        [label]="mode() === 'add' ? 'Existing' : label()"
        [options]="it.list | choices: 'name' : 'stored' : 'None'"
        [(value)]="value"
      >
        @if (mode() === 'edit' && value()) {
          <ion-button end slot="end" icon="link" aria-label="Choose what this group sees" (click)="it.configure(value()!)" />
        }
      </app-select-row>
    }
  `,
})
export class JoinedGroupRowComponent {
  readonly mode = input.required<'add' | 'edit'>();
  readonly label = input.required<string>();
  readonly group = input.required<JoinedGroup>();
  readonly value = model.required<string | null>();
}

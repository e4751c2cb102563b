import { Component, input } from '@angular/core';

import type { BookableGroup } from '../../../records/bookable-group';
import type { RecordGroup } from '../../../records/record-group';
import type { RecordEditor } from '../record-editor/record-editor';

/** The whole editor of a heading under which records are filed: `<app-group-editor [editor]="editor" />`. */
@Component({
  selector: 'app-group-editor',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @let it = editor();
    @let group = it.record;
    <app-editor [editor]="it">
      <app-section [title]="heading()">
        <app-text-row label="Name" placeholder="name" [(value)]="group.name" />
        <app-area-row label="Description" placeholder="description" [rows]="1" [(value)]="group.description" />
        @if ('image' in group) {
          <app-picture-row [(value)]="group.image" />
        } @else {
          <app-picture-row [(value)]="group.photo" />
        }
        <app-icon-row [(value)]="group.icon" />
      </app-section>
      <app-audience [record]="group" [for]="restricts()"><app-none-texts [record]="group" /></app-audience>
    </app-editor>
  `,
})
export class GroupEditorComponent {
  readonly editor = input.required<RecordEditor<RecordGroup> | RecordEditor<BookableGroup>>();
  readonly heading = input('Group');
  /** Who may say for whom the group is. */
  readonly restricts = input<'staff' | 'developers'>('developers');
}

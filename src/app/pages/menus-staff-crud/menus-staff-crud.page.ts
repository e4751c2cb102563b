import { Component, inject } from '@angular/core';

import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { recordEditor } from '../../components/record-editor/record-editor';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

@Component({
  standalone: false,
  template: `
    @let collection = editor.record;
    <app-editor [editor]="editor">
      <app-section title="Collection">
        <app-text-row label="Name" placeholder="name" [(value)]="collection.name" />
        <app-area-row label="Description" placeholder="description" [rows]="1" [(value)]="collection.description" />
        <app-picture-row [(value)]="collection.photo" />
        <app-icon-row [(value)]="collection.icon" />
      </app-section>
      <app-audience [record]="collection" for="developers">
        <app-none-texts [record]="collection" />
        <app-toggle-row label="Time Restrict" [disabled]="collection.availableAt.length > 1" [(value)]="collection.timeRestrict" />
        @if (collection.timeRestrict) {
          <app-time-row label="Start Time" [step]="1" [(value)]="collection.startTime" />
          <app-time-row label="End Time" [step]="1" [(value)]="collection.endTime" />
        }
      </app-audience>
    </app-editor>
  `,
})
export class MenusStaffCrudPage {
  private readonly ui = inject(UiFeedbackService);
  readonly editor = recordEditor(PRODUCT_COLLECTION, {
    titled: 'Product Collection',
    canAdd: ({ name }) => !!name,
    after: (_collection, _id, act) => {
      if (act === 'add') void this.ui.presentAlert('Added', null, 'Collection has been added and saved.');
    },
  });
}

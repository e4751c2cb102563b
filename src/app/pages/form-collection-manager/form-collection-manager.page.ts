import { Component, inject } from '@angular/core';

import { FORM_COLLECTION } from '../../../records/form-collection';
import { recordList } from '../../components/record-list/record-list';
import { FormCollectionService } from '../../services/formCollection/formCollection.service';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Form Collections"
      back="form-manager"
      empty='"Form Collections" are used to organise "Forms". You currently have no "Form Collections".'
    />
  `,
})
export class FormCollectionManagerPage {
  private readonly collections = inject(FormCollectionService);
  readonly list = recordList(FORM_COLLECTION, {
    held: () => (this.collections.loading ? null : this.collections.formCollections),
    reordered: ['Collections Reordered', 'The order collections are shown in has been saved.'],
  });
}

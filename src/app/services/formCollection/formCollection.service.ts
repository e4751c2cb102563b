import { inject, Injectable } from '@angular/core';

import { FORM_COLLECTION } from '../../../records/form-collection';
import type { RecordGroup } from '../../../records/record-group';
import { byIndex } from '../../../rules/by-index';
import { Database } from '../database/database.service';

/** Every form collection, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class FormCollectionService {
  formCollections: RecordGroup[] = [];
  loading = true;

  constructor() {
    inject(Database)
      .liveList<RecordGroup>(FORM_COLLECTION.path)
      .subscribe((collections) => {
        this.formCollections = byIndex(collections);
        this.loading = false;
      });
  }
}

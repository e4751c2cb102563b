import { inject, Injectable } from '@angular/core';

import { FILTERING_TAG, type FilteringTag } from '../../../records/filtering-tag';
import { Database } from '../database/database.service';

/** The words by which products could be filtered. */
@Injectable({ providedIn: 'root' })
export class FilteringTagsService {
  filteringTags: FilteringTag[] = [];
  loadingFilteringTags = true;

  constructor() {
    inject(Database)
      .liveList<FilteringTag>(FILTERING_TAG.path)
      .subscribe((tags) => {
        this.filteringTags = tags;
        this.loadingFilteringTags = false;
      });
  }
}

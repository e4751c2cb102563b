import { inject, Injectable } from '@angular/core';

import { BOOKABLE_GROUP, type BookableGroup } from '../../../records/bookable-group';
import { byIndex } from '../../../rules/by-index';
import { Database } from '../database/database.service';

/** Every group of bookables, in the order of the staff. @public: agreed names that no screen asks for yet. */
@Injectable({ providedIn: 'root' })
export class BookableGroupsService {
  allGroups: BookableGroup[] = [];
  loading = true;

  constructor() {
    inject(Database)
      .liveList<BookableGroup>(BOOKABLE_GROUP.path)
      .subscribe((groups) => {
        this.allGroups = byIndex(groups);
        this.loading = false;
      });
  }
}

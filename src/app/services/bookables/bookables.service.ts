import { inject, Injectable } from '@angular/core';

import { AUDIENCE_KINDS } from '../../../records/audience-kinds';
import type { Stored } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { Database } from '../database/database.service';

/** Every bookable, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class BookablesService {
  bookables: (Stored & { name: string | null; index: number })[] = [];

  constructor() {
    inject(Database)
      .liveList<this['bookables'][number]>(AUDIENCE_KINDS.Bookable)
      .subscribe((bookables) => (this.bookables = byIndex(bookables)));
  }
}

import { inject } from '@angular/core';

import { completed, type RecordKind, type StoredAudience } from '../../../records/kind';
import type { Query, Stored } from '../../../records/stored';
import { passesAudience } from '../../../rules/audience';
import { byIndex } from '../../../rules/by-index';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';

/** The records of a kind that this user may see, in the order of the staff, live while the page is shown. */
export class VisibleRecords<T extends Stored & StoredAudience> {
  private readonly auth = inject(AuthService);
  /** Everything the query found; null until the first answer. */
  private all: T[] | null = null;

  constructor(kind: RecordKind<T>, where: Query['where']) {
    const database = inject(Database);
    whileShown(() =>
      database
        .liveList<T>(kind.path, { where })
        .subscribe((found) => (this.all = byIndex(found).map((record) => completed(kind.blank(), record)))),
    );
  }

  /** Memberships arrive after the records, so the audience is asked whenever the screen is drawn. */
  get records(): T[] | null {
    const { viewer } = this.auth;
    return this.all && this.all.filter((record) => passesAudience(record, viewer));
  }
}

export const visibleRecords = <T extends Stored & StoredAudience>(kind: RecordKind<T>, where?: Query['where']) =>
  new VisibleRecords<T>(kind, where);

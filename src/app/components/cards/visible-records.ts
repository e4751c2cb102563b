import { inject } from '@angular/core';

import { type AudienceLists, completed, type RecordKind } from '../../../records/kind';
import type { Query, Stored } from '../../../records/stored';
import { passesAudience } from '../../../rules/audience';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';

/** The records of a kind that this user may see, live while the page is shown. */
export class VisibleRecords<T extends Stored & Partial<AudienceLists>> {
  private readonly auth = inject(AuthService);
  /** Everything the query found; null until the first answer. */
  private all: T[] | null = null;

  constructor(kind: RecordKind<T>, query: Query) {
    const database = inject(Database);
    whileShown(() =>
      database.liveList<T>(kind.path, query).subscribe((found) => (this.all = found.map((record) => completed(kind.blank(), record)))),
    );
  }

  /** Memberships arrive after the records, so the audience is asked whenever the screen is drawn. */
  get records(): T[] | null {
    const { viewer } = this.auth;
    return this.all && this.all.filter((record) => passesAudience(record, viewer));
  }
}

export const visibleRecords = <T extends Stored & Partial<AudienceLists>>(kind: RecordKind<T>, query: Query = { orderBy: ['index'] }) =>
  new VisibleRecords<T>(kind, query);

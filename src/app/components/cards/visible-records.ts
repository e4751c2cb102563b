import { inject } from '@angular/core';

import { completed, type RecordKind, type StoredAudience } from '../../../records/kind';
import type { Query, Stored } from '../../../records/stored';
import { passesAudience } from '../../../rules/audience';
import { byIndex } from '../../../rules/by-index';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';
import { Container, type ContainerAddress } from './container';

/** What a page's frame asks of the list that it stands around. */
export interface PageList {
  /** Null while something is still being read. */
  readonly records: readonly object[] | null;
  readonly container: Pick<Container, 'name' | 'notice'>;
}

/** The records of a kind that this user may see, in the order of the staff, live while the page is shown. */
export class VisibleRecords<T extends Stored & StoredAudience> implements PageList {
  private readonly auth = inject(AuthService);
  /** Everything the query found; null until the first answer. */
  private all: T[] | null = null;
  readonly container: Container;

  constructor(kind: RecordKind<T>, where: Query['where'], of?: ContainerAddress) {
    const database = inject(Database);
    whileShown(
      () =>
        database
          .liveList<T>(kind.path, { where })
          .subscribe((found) => (this.all = byIndex(found).map((record) => completed(kind.blank(), record)))),
      { atOnce: true },
    );
    // The database is asked one thing after the other, and the page that led here has just shown the container.
    this.container = new Container(of);
  }

  /**
   * The audience is asked whenever the screen is drawn. The records wait for the user's memberships and for their container: nobody reads "None"
   * or what is not for him for a moment.
   */
  get records(): T[] | null {
    const { viewer } = this.auth;
    if (!this.all || this.auth.loadingGroups || this.container.loading) return null;
    return this.container.restricted ? [] : this.all.filter((record) => passesAudience(record, viewer));
  }
}

export const visibleRecords = <T extends Stored & StoredAudience>(kind: RecordKind<T>, where?: Query['where'], of?: ContainerAddress) =>
  new VisibleRecords<T>(kind, where, of);

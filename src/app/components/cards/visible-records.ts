import { inject } from '@angular/core';

import { type Audience, completed, type NoneTexts, type RecordKind, type StoredAudience, titleOf } from '../../../records/kind';
import type { Query, Stored } from '../../../records/stored';
import { passesAudience } from '../../../rules/audience';
import { byIndex } from '../../../rules/by-index';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';

type Container = Stored & Audience & Partial<NoneTexts>;

/** The group, collection or topic that a page shows the records of; without an id the page shows those of all. */
export interface ContainerOf {
  kind: { path: string; title: string; blank(): Container };
  id: string | null | undefined;
}

/** The records of a kind that this user may see, in the order of the staff, live while the page is shown. */
export class VisibleRecords<T extends Stored & StoredAudience> {
  private readonly auth = inject(AuthService);
  /** Everything the query found; null until the first answer. */
  private all: T[] | null = null;
  /** Undefined until it has been read, null where there is none. */
  private container: Container | null | undefined;

  constructor(
    kind: RecordKind<T>,
    where: Query['where'],
    private readonly of?: ContainerOf,
  ) {
    const database = inject(Database);
    whileShown(() =>
      database
        .liveList<T>(kind.path, { where })
        .subscribe((found) => (this.all = byIndex(found).map((record) => completed(kind.blank(), record)))),
    );
    if (!of?.id) this.container = null;
    else
      whileShown(() =>
        database
          .live<Container>(`${of.kind.path}/${of.id}`)
          .subscribe((found) => (this.container = found && completed(of.kind.blank(), found))),
      );
  }

  /**
   * Memberships arrive after the records, so the audience is asked whenever the screen is drawn. The records wait for their container: one that
   * is not for this user must not show them for a moment.
   */
  get records(): T[] | null {
    const { viewer } = this.auth;
    if (!this.all || this.container === undefined) return null;
    return this.restricted ? [] : this.all.filter((record) => passesAudience(record, viewer));
  }

  /** What the container is called. */
  get name(): string | null {
    return (this.of && this.container && titleOf(this.container, this.of.kind)) || null;
  }

  /** What stands in place of an empty list. */
  get notice(): { heading: string; message: string | null; route: string | null } {
    const { restrictedMessage, restrictedRoute, noneMessage, noneRoute } = this.container ?? {};
    return this.restricted
      ? { heading: 'Restricted', message: restrictedMessage ?? null, route: restrictedRoute ?? null }
      : { heading: 'None', message: noneMessage ?? null, route: noneRoute ?? null };
  }

  private get restricted(): boolean {
    return !!this.container && !passesAudience(this.container, this.auth.viewer);
  }
}

export const visibleRecords = <T extends Stored & StoredAudience>(kind: RecordKind<T>, where?: Query['where'], of?: ContainerOf) =>
  new VisibleRecords<T>(kind, where, of);

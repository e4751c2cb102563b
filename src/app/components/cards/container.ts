import { inject } from '@angular/core';

import { type Audience, completed, type NoneTexts, titleOf } from '../../../records/kind';
import type { Stored } from '../../../records/stored';
import { passesAudience } from '../../../rules/audience';
import { AuthService, type Notice } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';

type Held = Stored & Audience & Partial<NoneTexts>;

export interface ContainerAddress {
  kind: { path: string; title: string; blank(): Held };
  /** Without one the page shows the records of all. */
  id: string | null | undefined;
}

/** The group, collection or topic whose records a page shows, live while it is shown. */
export class Container {
  private readonly auth = inject(AuthService);
  /** Undefined until it has been read, null where there is none. */
  private record: Held | null | undefined = null;

  constructor(private readonly at?: ContainerAddress) {
    if (!at?.id) return;
    const database = inject(Database);
    const { kind, id } = at;
    this.record = undefined;
    whileShown(
      () => database.live<Held>(`${kind.path}/${id}`).subscribe((found) => (this.record = found && completed(kind.blank(), found))),
      { atOnce: true },
    );
  }

  get loading(): boolean {
    return this.record === undefined;
  }

  get name(): string | null {
    return (this.at && this.record && titleOf(this.record, this.at.kind)) || null;
  }

  /** Asked whenever the screen is drawn, since memberships arrive later. */
  get restricted(): boolean {
    return !!this.record && !passesAudience(this.record, this.auth.viewer);
  }

  /** What stands in place of an empty list. */
  get notice(): Notice {
    const { noneMessage = null, noneRoute = null } = this.record ?? {};
    return (this.record && this.auth.refusal(this.record)) ?? { heading: 'None', message: noneMessage, route: noneRoute };
  }
}

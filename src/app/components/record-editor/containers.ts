import { inject } from '@angular/core';

import type { RecordKind, StoredAudience } from '../../../records/kind';
import type { MenuAssetType } from '../../../records/menu-assets';
import type { Stored } from '../../../records/stored';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';
import { whileShown } from '../while-shown';

interface Offer {
  type: MenuAssetType;
  id: string;
  name: string | null;
  /** Where the record is filed. */
  container: string | null;
  /** Staff may put the link on the profile page too. */
  profile?: boolean;
}

/** The containers that an editor files its record in: an existing one, or one by its typed name, which is stored before the record. */
export class Containers<C extends Stored> {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  list: C[] = [];
  newName = '';

  constructor(
    readonly kind: RecordKind<C>,
    private readonly more: Partial<C>,
    offered: (container: C) => boolean,
  ) {
    guardDraft(() => !!this.newName);
    whileShown(() => this.database.liveList<C>(kind.path, { orderBy: ['index'] }).subscribe((list) => (this.list = list.filter(offered))));
  }

  /** The id for the record: of the new container, once it is stored, or the chosen one. A refusal is said, and the record goes on without. */
  async store(chosen: string | null): Promise<string | null> {
    if (!this.newName) return chosen;
    const container = { ...this.kind.blank(), ...this.more, [this.kind.title]: this.newName };
    const adding = this.database.add(this.kind.path, container);
    if (!(await this.ui.report(adding))) return chosen;
    const id = await adding;
    this.list = [...this.list, { ...container, id }];
    this.newName = ''; // a refused record is saved a second time, its container is not
    return id;
  }

  /** Offers staff a link to the record that they have stored, to all of its kind or to its container, when no menu leads there yet. */
  offerLink(record: StoredAudience & { icon?: string | null }, { type, id, name, container, profile = false }: Offer): Promise<void> {
    const containerName = this.auth.patchCollectionName(null, this.list, container, this.kind.title);
    return this.auth.addToMenu(
      { kind: type, id, name: name ?? '', containerId: container, containerName },
      record.icon ?? null,
      profile,
      record,
    );
  }
}

/** `more` is what a new one holds besides its name; `offered` says which ones can be chosen. */
export const containers = <C extends Stored>(
  kind: RecordKind<C>,
  more: Partial<C> = {},
  offered: (container: C) => boolean = () => true,
): Containers<C> => new Containers(kind, more, offered);

import { inject } from '@angular/core';

import type { RecordKind } from '../../../records/kind';
import type { Stored } from '../../../records/stored';
import { Database } from '../../services/database/database.service';
import { whileShown } from '../while-shown';

/** The containers that an editor files its record in: an existing one, or one by its typed name, which is stored before the record. */
export class Containers<C extends Stored> {
  private readonly database = inject(Database);
  list: C[] = [];
  newName = '';

  constructor(
    private readonly kind: RecordKind<C>,
    private readonly more: Partial<C>,
  ) {
    whileShown(() => this.database.liveList<C>(kind.path, { orderBy: ['index'] }).subscribe((list) => (this.list = list)));
  }

  /** The id for the record: of the new container, once it is stored, or the chosen one. */
  async store(chosen: string | null): Promise<string | null> {
    if (!this.newName) return chosen;
    const container = { ...this.kind.blank(), ...this.more, [this.kind.title]: this.newName };
    const id = await this.database.add(this.kind.path, container);
    this.list = [...this.list, { ...container, id }];
    this.newName = ''; // a refused record is saved a second time, its container is not
    return id;
  }
}

export const containers = <C extends Stored>(kind: RecordKind<C>, more: Partial<C> = {}): Containers<C> => new Containers(kind, more);

import { inject } from '@angular/core';

import { completed, type SettingsKind } from '../../../records/kind';
import { changesOf, same } from '../../../rules/same';
import { Database } from '../../services/database/database.service';
import { type Success, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { whileShown } from '../while-shown';

/**
 * A settings document in a field of the page. The form follows the stored record. Several screens edit fields of one document, so saving
 * writes only what was changed here.
 */
export class SettingsEditor<T extends object> {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  record: T;
  /** The stored record has arrived, or it is known that there is none. */
  ready = false;
  private exists = false;
  private before: T;

  constructor(readonly kind: SettingsKind<T>) {
    this.record = kind.blank();
    this.before = kind.blank();
    whileShown(() =>
      this.database.live<T>(kind.path).subscribe((found) => {
        const stored = completed(kind.blank(), found);
        const news = !this.ready || !same(stored, this.before);
        this.ready = true;
        this.exists = !!found;
        if (!found || !news) return; // back on a page that was left with changes in its form
        this.before = stored;
        this.record = structuredClone(stored);
      }),
    );
  }

  private get changes(): Partial<T> {
    return changesOf(this.record, this.before);
  }

  get changed(): boolean {
    return this.ready && Object.keys(this.changes).length > 0;
  }

  save(success: Success): Promise<boolean> {
    return this.ui.report(this.ui.busy(this.write()), success);
  }

  private async write(): Promise<void> {
    const { changes, record } = this;
    const { path } = this.kind;
    if (this.exists) return this.changed ? this.database.update(path, changes) : undefined;
    // A device without a connection may hold no copy of a record that exists.
    await this.database.transaction(async (transaction) => {
      if (await transaction.read(path)) transaction.update(path, changes);
      else transaction.replace(path, record);
    });
  }
}

export const settingsEditor = <T extends object>(kind: SettingsKind<T>): SettingsEditor<T> => new SettingsEditor(kind);

import { inject } from '@angular/core';

import { completed, type SettingsKind } from '../../../records/kind';
import { Database } from '../../services/database/database.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';
import { type Success, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { Draft } from '../record-editor/draft';
import { whileShown } from '../while-shown';

/** A settings document in a field of the page. Several screens edit fields of one document, so saving writes only what was changed here. */
export class SettingsEditor<T extends object> {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly draft: Draft<T>;
  /** The stored record has arrived, or it is known that there is none. */
  ready = false;
  exists = false;

  constructor(
    readonly kind: SettingsKind<T>,
    complete: (found: Partial<T>) => T,
  ) {
    this.draft = new Draft(kind.blank());
    guardDraft(() => this.ready && this.draft.changed);
    whileShown(() =>
      this.database.live<T>(kind.path).subscribe((found) => {
        this.ready = true;
        this.exists = !!found;
        if (found) this.draft.follow(complete(found));
      }),
    );
  }

  /** The form; the same object as long as the page lives. */
  get record(): T {
    return this.draft.record;
  }

  /** Fields that the app fills in while nothing is stored there. Before that is known they would win over what is. */
  preset(fields: Partial<T>): void {
    if (this.ready) this.draft.preset(fields);
  }

  /** There is something to save. */
  get changed(): boolean {
    return this.ready && Object.keys(this.draft.changes).length > 0;
  }

  save(success: Success): Promise<boolean> {
    const work = (record: T, changes: () => Partial<T>) => this.write(record, changes());
    return this.ui.report(this.ui.busy(this.draft.write(this.draft.take(), work)), success);
  }

  private async write(record: T, changes: Partial<T>): Promise<void> {
    const { path } = this.kind;
    if (this.exists) return Object.keys(changes).length ? this.database.update(path, changes) : undefined;
    // A device without a connection may hold no copy of a record that exists.
    await this.database.transaction(async (transaction) => {
      if (await transaction.read(path)) transaction.update(path, changes);
      else transaction.replace(path, record);
    });
  }
}

/** `complete` fills what a stored document lacks; it is laid over the blank one when absent. */
export const settingsEditor = <T extends object>(
  kind: SettingsKind<T>,
  complete = (found: Partial<T>): T => completed(kind.blank(), found),
): SettingsEditor<T> => new SettingsEditor(kind, complete);

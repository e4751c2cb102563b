import { inject, Injectable } from '@angular/core';
import { of, switchMap } from 'rxjs';

import type { AudienceLists } from '../../../records/kind';
import { SavedItem, savedItemsPath, SavedKind } from '../../../records/saved-item';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

type Savable = { id: string | null } & Partial<Pick<AudienceLists, 'requiredGroups' | 'availableAt'>>;

/** The signed-in user's bookmarks. */
@Injectable({ providedIn: 'root' })
export class SaveItemsService {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);

  uid: string | null = null;
  /** Null while nobody is signed in, and until the first answer. */
  saved: SavedItem[] | null = null;
  loading = true;

  constructor() {
    inject(SignInService)
      .account.pipe(
        switchMap((account) => {
          this.uid = account?.uid ?? null;
          this.saved = null;
          this.loading = true;
          return account ? this.database.liveList<SavedItem>(savedItemsPath(account.uid), { idIn: 'savedItemId' }) : of(null);
        }),
      )
      .subscribe((saved) => {
        this.saved = saved;
        this.loading = false;
      });
  }

  ofKind(kind: string): SavedItem[] | null {
    return this.saved && this.saved.filter(({ type }) => type === kind);
  }

  isSaved(savedItems: readonly SavedItem[], id: string | null): boolean {
    return savedItems.some((item) => item.id === id);
  }

  saveForm(form: Savable & { name: string | null }): void {
    this.save('form', form, form.name);
  }

  saveSequence(sequence: Savable & { name: string | null }): void {
    this.save('sequence', sequence, sequence.name);
  }

  delete(savedItemId: string): void {
    void this.ui.report(this.database.remove(`${savedItemsPath(this.uid ?? '')}/${savedItemId}`));
  }

  private save(type: SavedKind, { id, requiredGroups, availableAt }: Savable, name: string | null): void {
    const { saved } = this;
    if (!this.uid || !id || !saved || this.isSaved(this.ofKind(type) ?? [], id)) return;
    const item: SavedItem = {
      type,
      id,
      name,
      requiredGroups: requiredGroups ?? null,
      availableAt: availableAt ?? null,
      orderDetail: null,
      index: null,
      savedItemId: null,
    };
    this.saved = [...saved, item]; // before the database tells of it: a second tap would keep it twice
    void this.ui.report(this.database.replace(`${savedItemsPath(this.uid)}/${this.database.newId()}`, item), 'Saved');
  }

  // ---- @public: agreed names that no screen asks for yet ----

  get savedContent(): SavedItem[] | null {
    return this.ofKind('content');
  }

  get savedOrders(): SavedItem[] | null {
    return this.ofKind('order');
  }

  get savedProducts(): SavedItem[] | null {
    return this.ofKind('product');
  }

  get savedForms(): SavedItem[] | null {
    return this.ofKind('form');
  }

  get savedSequences(): SavedItem[] | null {
    return this.ofKind('sequence');
  }

  saveContent(content: Savable & { heading: string | null }): void {
    this.save('content', content, content.heading);
  }

  /** A product's audience is asked when it is opened, not here. */
  saveProduct({ id, title }: { id: string | null; title: string }): void {
    this.save('product', { id }, title);
  }
}

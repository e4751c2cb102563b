import { Component, inject } from '@angular/core';

import { NOTE_COLLECTION, NOTE_ORDERS, type NoteCollection } from '../../../records/note-collection';
import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { containers } from '../../components/record-editor/containers';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { Pickers } from '../../services/overlays/pickers.service';

/** Staff decide what customers can note down, or what is noted down for them, and how that is listed. */
@Component({ standalone: false, templateUrl: './note-collection-manager-crud.page.html' })
export class NoteCollectionManagerCrudPage {
  readonly auth = inject(AuthService);
  private readonly pickers = inject(Pickers);
  readonly orders = NOTE_ORDERS;
  readonly groups = containers(NOTE_COLLECTION_GROUP);

  readonly editor = recordEditor(NOTE_COLLECTION, {
    canAdd: ({ name }) => !!name,
    canSave: ({ name }) => !!name,
    prepare: async (collection) => (collection.groupId = await this.groups.store(collection.groupId)),
    after: (collection, id) =>
      this.groups.offerLink(collection, {
        type: collection.staff ? 'Note Collections (Staff)' : 'Note Collections (User)',
        id,
        name: collection.name,
        container: collection.groupId,
        profile: true,
      }),
  });

  async selectIcon(collection: NoteCollection): Promise<void> {
    collection.noneIcon = (await this.pickers.icon()) ?? collection.noneIcon;
  }
}

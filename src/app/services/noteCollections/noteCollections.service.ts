import { inject, Injectable } from '@angular/core';

import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { byIndex } from '../../../rules/by-index';
import { Database } from '../database/database.service';

/** Every note collection, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class NoteCollectionsService {
  noteCollections: NoteCollection[] = [];
  loading = true;

  constructor() {
    inject(Database)
      .liveList<NoteCollection>(NOTE_COLLECTION.path)
      .subscribe((collections) => {
        this.noteCollections = byIndex(collections);
        this.loading = false;
      });
  }

  /** What the collection of a note is called. */
  returnNoteCollection(id: string | null): string {
    return this.noteCollections.find((collection) => collection.id === id)?.name ?? 'not found';
  }
}

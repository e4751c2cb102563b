import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';

import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { visibleRecords } from '../../components/cards/visible-records';

/** The headings of all note collections. From here on it is either the customer's own notes, or those that staff keep for him. */
@Component({ standalone: false, template: `<app-group-list [groups]="groups" [address]="collections" />` })
export class NoteCollectionGroupsPage {
  readonly groups = visibleRecords(NOTE_COLLECTION_GROUP);
  readonly collections = inject(Router).url.startsWith('/note-collection-groups-staff') ? '/notecollections' : '/mynotecollections';
}

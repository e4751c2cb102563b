/*
 * Describes groups of note collections as plain record groups: they add no field, so `blankGroup`
 * itself makes the blank ones.
 */
import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

export const NOTE_COLLECTION_GROUP: RecordKind<RecordGroup> = {
  path: 'noteCollectionGroups',
  noun: 'note collection group',
  title: 'name',
  list: 'note-collection-group-manager',
  editor: 'note-collection-group-manager',
  help: 'notes',
  asset: 'note_collection_group',
  blank: blankGroup,
};

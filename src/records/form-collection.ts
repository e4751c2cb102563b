import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

export const FORM_COLLECTION: RecordKind<RecordGroup> = {
  path: 'formCollections',
  noun: 'form collection',
  title: 'name',
  list: 'form-collection-manager',
  editor: 'form-collection-manager',
  help: 'forms',
  asset: 'form_collection ', // with the blank, as the library knows it
  blank: blankGroup,
};

/*
 * Sequence groups differ from other groups in collection and wording; one screen,
 * `timer-group-manager`, both lists and edits them.
 */
import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

export const SEQUENCE_GROUP: RecordKind<RecordGroup> = {
  path: 'sequenceGroups',
  noun: 'sequence group',
  title: 'name',
  list: 'timer-group-manager',
  editor: 'timer-group-manager',
  help: 'sequences',
  asset: 'sequence_group',
  blank: blankGroup,
};

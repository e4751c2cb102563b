/*
 * Binds the shared group record to subscribables: `blankGroup` supplies a new one, and list and
 * editor share one route.
 */
import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

export const SUBSCRIBABLE_GROUP: RecordKind<RecordGroup> = {
  path: 'subscribableGroups',
  noun: 'subscribable group',
  title: 'name',
  list: 'subscribablegroups/manager',
  editor: 'subscribablegroups/manager',
  help: 'subscribables',
  asset: 'subscribable_group',
  blank: blankGroup,
};

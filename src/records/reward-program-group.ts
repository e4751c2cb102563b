/*
 * Keeps reward groups in a collection of their own, with the common group's shape and blank
 * record.
 */
import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

export const REWARD_PROGRAM_GROUP: RecordKind<RecordGroup> = {
  path: 'rewardProgramGroups',
  noun: 'reward group',
  title: 'name',
  list: 'reward-group-manager',
  editor: 'reward-group-manager',
  help: 'rewards',
  asset: 'reward_program_group',
  blank: blankGroup,
};

import { type Audience, blankAudience, type NoneTexts, type RecordKind } from './kind';
import type { Stored } from './stored';

/** A heading under which user groups are filed. The groups name it, it holds no list of them. */
export interface GroupCollection extends Stored, Audience, NoneTexts {
  name: string | null;
  index: number;
}

export const GROUP_COLLECTION: RecordKind<GroupCollection> = {
  path: 'groups/groups/collections',
  noun: 'user group collection',
  title: 'name',
  list: 'user-group-collection-manager',
  editor: 'user-group-collection-manager',
  help: 'usergroups',
  asset: 'user_group_collection',
  blank: () => ({ id: null, name: null, index: 999, ...blankAudience(), noneMessage: null, noneRoute: null }),
};

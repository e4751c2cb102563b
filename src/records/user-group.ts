import { type Audience, blankAudience, type RecordKind } from './kind';
import type { Stored } from './stored';

/** A set of users that staff define. Its id stands in audiences, discount codes and memberships; these keep it when the group is deleted. */
export interface UserGroup extends Stored, Audience {
  name: string | null;
  description: string | null;
  index: number;
  /** Customers find it in the list of groups. */
  publiclyVisible: boolean;
  /** Customers join and leave by themselves. */
  allowSelfAdd: boolean;
  /** Customers may ask to be added. */
  showRequestJoin: boolean;
  /** The id of its collection. */
  collection: string | null;
}

export const USER_GROUP: RecordKind<UserGroup> = {
  path: 'groups/groups/groups',
  noun: 'user group',
  title: 'name',
  list: 'usergroups/manager',
  editor: 'usergroups/manager',
  help: 'usergroups',
  asset: 'user_group',
  blank: () => ({
    id: null,
    name: null,
    description: null,
    index: 0,
    publiclyVisible: false,
    allowSelfAdd: false,
    showRequestJoin: false,
    collection: null,
    ...blankAudience(),
  }),
};

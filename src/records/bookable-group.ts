import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

/** Its picture has another name than in other groups. */
export interface BookableGroup extends Omit<RecordGroup, 'photo'> {
  image: string | null;
}

export const BOOKABLE_GROUP: RecordKind<BookableGroup> = {
  path: 'bookableGroups/bookableGroups/bookableGroups',
  noun: 'bookable group',
  title: 'name',
  list: 'bookableGroupsManager',
  editor: 'bookableGroupsManager',
  help: 'bookables',
  asset: 'bookable_group',
  blank: () => {
    const { photo: image, ...group } = blankGroup();
    return { ...group, image };
  },
};

import type { RecordKind } from './kind';
import type { MediaItem } from './media';
import type { Stored } from './stored';

export const DISTRIBUTOR_AUDIENCES = ['all', 'uid', 'group'] as const;
export type DistributorAudience = (typeof DISTRIBUTOR_AUDIENCES)[number];

/** Media that staff hand to everybody, to one user or to the members of one group. */
export interface MediaDistributor extends Stored {
  /** Decides which of `uid` and `userGroup` counts; the other may hold an earlier choice. */
  type: DistributorAudience;
  uid: string | null;
  userGroup: string | null;
  name: string | null;
  description: string | null;
  media: DistributedMedia[];
  created: Date;
}

export interface DistributedMedia {
  /** The library's record as it was when it was added. */
  media: MediaItem;
  /** Remarks among staff. */
  comments: string[];
  openable: boolean;
  downloadable: boolean;
}

export const MEDIA_DISTRIBUTOR: RecordKind<MediaDistributor> = {
  path: 'mediaDistributor',
  noun: 'distributor',
  title: 'name',
  list: 'media-distribution-manager',
  editor: 'media-distribution-manager',
  help: 'media',
  asset: 'media_distributor',
  blank: () => ({
    id: null,
    type: 'all',
    uid: null,
    userGroup: null,
    name: null,
    description: null,
    media: [],
    created: new Date(),
  }),
};

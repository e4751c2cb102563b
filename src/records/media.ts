import type { RecordKind } from './kind';
import type { Stored } from './stored';

export const MEDIA_KINDS = ['image', 'video', 'audio', 'file'] as const;
export type MediaKind = (typeof MEDIA_KINDS)[number];

/** Endings that staff choose from; pictures and videos have none. */
export const MEDIA_EXTENSIONS: Record<MediaKind, readonly string[]> = {
  image: [],
  video: [],
  audio: ['mp3', 'wav', 'flac'],
  file: ['docx', 'xlsx', 'pdf', 'epub', 'psd', 'ai'],
};

/** A file that staff stored once, to be used everywhere by its address. */
export interface MediaItem extends Stored {
  type: MediaKind;
  fileExtension: string | null;
  url: string;
  /** When the item was begun, not when its file had arrived. It orders the library and marks the file's name. */
  uploadDate: Date;
  title: string | null;
  /** The folder; null or empty for none. */
  group: string | null;
  tags: string[];
  onlyGroups: null;
}

export const MEDIA: RecordKind<MediaItem> = {
  path: 'media',
  noun: 'media item',
  title: 'title',
  list: 'mediaUploader',
  editor: 'mediaUploader',
  help: 'theme',
  asset: 'media',
  blank: () => ({
    id: null,
    type: 'image',
    fileExtension: null,
    url: '',
    uploadDate: new Date(),
    title: null,
    group: null,
    tags: [],
    onlyGroups: null,
  }),
};

/** A picture of a user's own, apart from the library. */
export interface PersonalMediaItem extends Stored {
  name: string;
  url: string;
  type: 'image';
  time: Date;
}

export const myMediaPath = (uid: string) => `users/${uid}/media`;

/** How long browsers may keep a file: each upload gets an address of its own. */
export const KEEP_UPLOAD = 'private, max-age=31536000';

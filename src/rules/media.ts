import type { MediaItem, MediaKind } from '../records/media';

/** The largest file that may be stored. */
export const MEDIA_LIMIT = 50_000_000;

/** A typed name never decides a folder: what could end or leave one is taken out. */
const fileName = (typed: string | null, time: Date): string =>
  `${(typed ?? '').toLowerCase().replace(/[/\\\p{Cc}]/gu, '')}${time.getTime()}`;

/** Where the file of a library item lies. Names from a browser have lost their first blank, names from phones keep all. */
export function mediaFilePath({ title, uploadDate }: Pick<MediaItem, 'title' | 'uploadDate'>, from: 'phone' | 'browser'): string {
  const name = fileName(title, uploadDate);
  return `media/${from === 'browser' ? name.replace(' ', '') : name}`;
}

export const myMediaFilePath = (uid: string, name: string, now: Date): string => `users/${uid}/media/${fileName(name, now)}`;

/** The size of a scaled picture. Only the height is limited, and nothing is enlarged. */
export function scaledSize(width: number, height: number, maxHeight: number): { width: number; height: number } {
  return height > maxHeight ? { width: Math.trunc(width * (maxHeight / height)), height: maxHeight } : { width, height };
}

/** The folders in use, in the order of their newest item. */
export const mediaFolders = (items: readonly Pick<MediaItem, 'group'>[]): string[] => [
  ...new Set(items.flatMap(({ group }) => (group ? [group] : []))),
];

const ICONS: Record<MediaKind, string> = { image: 'images', video: 'videocam', audio: 'microphone', file: 'document' };

export const mediaIcon = (type: string | undefined): string => ICONS[type as MediaKind] ?? ICONS.file;

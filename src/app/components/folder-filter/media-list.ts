import { computed } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';

import { MEDIA, type MediaItem, type MediaKind } from '../../../records/media';
import type { Query } from '../../../records/stored';
import { latest, type Latest, type Listed } from '../latest/latest';

/** The library's items of one kind, in one folder or in all, the newest first. */
export function mediaList(kind: () => MediaKind | undefined, folder: () => string | null): Latest<MediaItem> {
  const asked = computed((): Listed => {
    const inFolder: Query['where'] = folder() === null ? [] : [['group', '==', folder()]];
    return { path: MEDIA.path, where: [['type', '==', kind() ?? null], ...inFolder], orderBy: ['-uploadDate'], limit: 40 };
  });
  return latest<MediaItem>(toObservable(asked));
}

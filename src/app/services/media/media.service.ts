import { inject, Injectable } from '@angular/core';
import { Observable, tap } from 'rxjs';

import { MEDIA, type MediaItem } from '../../../records/media';
import { mediaFolders } from '../../../rules/media';
import { Database } from '../database/database.service';

/** The library of the business's pictures, videos, sounds and files. */
@Injectable({ providedIn: 'root' })
export class MediaService {
  /** Every item, newest first. Each screen that shows the library opens a read of its own. */
  readonly media: Observable<MediaItem[]> = inject(Database)
    .liveList<MediaItem>(MEDIA.path, { orderBy: ['-uploadDate'] })
    .pipe(tap((items) => (this.folders = mediaFolders(items))));
  /** The folders in use, as the library was last read. */
  folders: string[] = [];
}

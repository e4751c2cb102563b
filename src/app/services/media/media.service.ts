import { inject, Injectable } from '@angular/core';

import { MEDIA, type MediaItem } from '../../../records/media';
import { mediaFolders } from '../../../rules/media';
import { Database } from '../database/database.service';

/** The library of the business's pictures, videos, sounds and files. */
@Injectable({ providedIn: 'root' })
export class MediaService {
  private readonly database = inject(Database);

  /** The folders in use. Only the whole library tells them, so they are read when somebody asks for them. */
  async folders(): Promise<string[]> {
    return mediaFolders(await this.database.readList<MediaItem>(MEDIA.path, { orderBy: ['-uploadDate'] }));
  }
}

import { Component, inject, input, linkedSignal } from '@angular/core';

import { MEDIA, MEDIA_EXTENSIONS, MEDIA_KINDS, type MediaItem, type MediaKind } from '../../../records/media';
import { MediaService } from '../../services/media/media.service';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff describe a new item before its file is taken, or change what a stored one says. */
@Component({ standalone: false, templateUrl: './media-upload-detail.page.html' })
export class MediaUploadDetailPage {
  private readonly library = inject(MediaService);
  private readonly ui = inject(UiFeedbackService);

  readonly mode = input<'add' | 'edit'>();
  readonly type = input<MediaKind>('image');
  /** The folder that a new item starts in. */
  readonly filterFolder = input<string | null>(null);
  readonly item = input<MediaItem>();
  readonly result = modalResult<MediaItem, 'select' | 'edit' | 'delete'>();

  readonly kinds = MEDIA_KINDS;
  readonly extensions = MEDIA_EXTENSIONS;
  readonly mediaUpload = linkedSignal<MediaItem>(
    () => structuredClone(this.item()) ?? { ...MEDIA.blank(), type: this.type(), group: this.filterFolder() },
  );

  async presentAlertRadio(item: MediaItem): Promise<void> {
    const folders = (await this.library.folders()).map((folder) => ({ value: folder, label: folder }));
    item.group = (await this.ui.choose('Existing Folders', folders, item.group)) ?? item.group;
  }
}

import { Component, inject, input } from '@angular/core';

import type { MediaItem, MediaKind } from '../../../records/media';
import { Device } from '../../services/device/device.service';
import { modalResult } from '../../services/overlays/modal-result';

/** Shows one piece of media: a record of the library, or whatever lies at an address. */
@Component({
  standalone: false,
  templateUrl: './media-preview.page.html',
  styles: 'img { display: block; max-width: 100%; max-height: 100%; margin: 0 auto; }',
})
export class MediaPreviewPage {
  readonly device = inject(Device);
  readonly media = input<MediaItem>();
  readonly url = input<string>();
  readonly type = input<MediaKind>();
  readonly downloadable = input(false);
  readonly result = modalResult();
  mode: 'preview' | 'url' = 'preview';
}

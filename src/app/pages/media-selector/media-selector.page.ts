import { Component, inject, input, signal } from '@angular/core';

import type { MediaItem, MediaKind } from '../../../records/media';
import { mediaList } from '../../components/folder-filter/media-list';
import { modalResult } from '../../services/overlays/modal-result';
import { Pickers } from '../../services/overlays/pickers.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff pick one item of the library. */
@Component({
  standalone: false,
  templateUrl: './media-selector.page.html',
  styles: `
    .brand {
      background: var(--navbarbackground);
      img {
        object-fit: contain;
      }
    }
  `,
})
export class MediaSelectorPage {
  readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly pickers = inject(Pickers);

  readonly type = input<MediaKind>();
  /** Whether the item's address is handed back, or the whole record. */
  readonly mode = input<'url' | 'full'>('url');
  readonly result = modalResult<string | MediaItem, 'add'>();

  showFolders = false;
  readonly filterFolder = signal<string | null>(null);
  readonly media = mediaList(this.type, this.filterFolder);

  /** The brand's own pictures are no records, so they are offered only where an address is wanted. */
  get themeImages(): { name: string; url: string }[] {
    if (this.type() !== 'image' || this.mode() !== 'url') return [];
    const { inappicon, navbarlogo } = this.theme.images;
    return [
      { name: 'Icon', url: inappicon ?? '' },
      { name: 'Navbar Logo', url: navbarlogo ?? '' },
    ].filter(({ url }) => url);
  }

  async dismissWithSelected(item: MediaItem): Promise<void> {
    const answer = await this.ui.ask('Select', null, ['Cancel', 'Preview', 'Select'], 'Do you want to use this media item?');
    if (answer === 'Preview') await this.pickers.preview(item);
    if (answer === 'Select') this.result.close('add', this.mode() === 'full' ? item : item.url);
  }
}

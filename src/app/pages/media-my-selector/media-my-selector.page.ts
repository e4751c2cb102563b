import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { PersonalMediaItem } from '../../../records/media';
import { AuthService } from '../../services/auth/auth.service';
import { Device } from '../../services/device/device.service';
import { MyMediaService } from '../../services/media/my-media.service';
import { modalResult } from '../../services/overlays/modal-result';

/** The signed-in user picks one of their own pictures; phones can add one first. */
@Component({ standalone: false, templateUrl: './media-my-selector.page.html' })
export class MediaMySelectorPage {
  readonly auth = inject(AuthService);
  readonly device = inject(Device);
  readonly mine = inject(MyMediaService);
  readonly result = modalResult<{ url: string }, 'add'>();
  media: PersonalMediaItem[] | null = null;

  constructor() {
    this.mine.media.pipe(takeUntilDestroyed()).subscribe((media) => (this.media = media));
  }
}

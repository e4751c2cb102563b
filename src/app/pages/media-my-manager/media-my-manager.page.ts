import { Component, inject } from '@angular/core';

import { myMediaPath, type PersonalMediaItem } from '../../../records/media';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { MyMediaService } from '../../services/media/my-media.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Everybody's own pictures. */
@Component({ standalone: false, templateUrl: './media-my-manager.page.html' })
export class MediaMyManagerPage {
  readonly mine = inject(MyMediaService);
  readonly pickers = inject(Pickers);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  media: PersonalMediaItem[] | null = null;

  constructor() {
    whileShown(() => this.mine.media.subscribe((media) => (this.media = media)));
  }

  async edit(image: PersonalMediaItem): Promise<void> {
    const answer = await this.ui.prompt('Edit', [{ name: 'name', placeholder: image.name }], 'Ok');
    if (answer) await this.ui.report(this.database.update(this.path(image), { name: answer['name'] ?? '' }));
  }

  /** The stored file stays: it may be shown elsewhere. */
  async delete(image: PersonalMediaItem): Promise<void> {
    if (await this.ui.confirmDelete('media')) await this.ui.report(this.database.remove(this.path(image)));
  }

  private path({ id }: PersonalMediaItem): string {
    return `${myMediaPath(this.auth.uid ?? '')}/${id}`;
  }
}

import { Component, inject } from '@angular/core';

import { MEDIA_KINDS, type MediaKind } from '../../../records/media';
import { type DistributedMedia, DISTRIBUTOR_AUDIENCES, MEDIA_DISTRIBUTOR } from '../../../records/media-distributor';
import { mediaIcon } from '../../../rules/media';
import { recordEditor } from '../../components/record-editor/record-editor';
import { GroupsService } from '../../services/groups/groups.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

@Component({ standalone: false, templateUrl: './media-distribution-manager-crud.page.html' })
export class MediaDistributionManagerCrudPage {
  readonly groups = inject(GroupsService);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);
  readonly editor = recordEditor(MEDIA_DISTRIBUTOR, { title: 'Distributors' });
  readonly audiences = DISTRIBUTOR_AUDIENCES;
  readonly kinds = MEDIA_KINDS.map((kind) => ({ kind, icon: mediaIcon(kind) }));

  async launchMediaSelector(type: MediaKind): Promise<void> {
    const media = await this.pickers.mediaItem(type);
    if (media) this.editor.record.media.push({ media, comments: [], openable: true, downloadable: true });
  }

  async addComment(entry: DistributedMedia): Promise<void> {
    const answer = await this.ui.prompt('Comment', [{ name: 'comment', placeholder: 'comment' }], 'Ok');
    if (answer) entry.comments.push(answer['comment'] ?? '');
  }
}

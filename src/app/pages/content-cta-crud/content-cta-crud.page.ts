import { Component, inject, input, linkedSignal } from '@angular/core';

import { type ContentCta, CTA_COLORS, CTA_FILLS, CTA_POSITIONS, newCta } from '../../../records/content';
import { words } from '../../components/pipes/choices';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { AuthService } from '../../services/auth/auth.service';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { modalResult } from '../../services/overlays/modal-result';

/** A button under content or a sequence. A given one is changed itself: the list behind the modal follows. */
@Component({ standalone: false, templateUrl: './content-cta-crud.page.html' })
export class ContentCtaCrudPage {
  readonly auth = inject(AuthService);
  private readonly ids = inject(GenerateIdService);

  readonly mode = input<'add' | 'edit'>('add');
  readonly cta = input<ContentCta>();
  readonly result = modalResult<ContentCta, 'add' | 'edit' | 'delete'>();

  readonly subjectCta = linkedSignal(() => this.cta() ?? newCta(this.ids.generatePushID()));
  /** A new group is made by whoever stores the button. */
  readonly clickers = joinedGroup('who click on a call to action.');
  readonly iconPositions = words(['start', 'end'] as const);
  readonly positions = words(CTA_POSITIONS);
  readonly fills = words(CTA_FILLS);
  readonly colors = words(CTA_COLORS);

  /** Whoever chooses a group, or none, wants none by the name that was typed before. */
  join(addToGroup: string | null): void {
    Object.assign(this.subjectCta(), { addToGroup, newUserGroupName: null });
  }

  /** While a name is typed, the group that was chosen before it is out of sight. */
  add(): void {
    const { newName } = this.clickers;
    void this.result.close('add', { ...this.subjectCta(), ...(newName && { addToGroup: null, newUserGroupName: newName }) });
  }
}

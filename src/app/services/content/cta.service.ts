import { inject, Injectable } from '@angular/core';

import type { ContentCta } from '../../../records/content';
import { LinksService } from '../auth/links.service';
import { GroupsService } from '../groups/groups.service';
import { logged } from '../logged';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { TimerService } from '../timer/timer.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import type { EngagementTracker } from './engagement-tracker';

/** What the buttons under content do. */
@Injectable({ providedIn: 'root' })
export class CtaService {
  private readonly links = inject(LinksService);
  private readonly groups = inject(GroupsService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly timer = inject(TimerService);
  private readonly ui = inject(UiFeedbackService);

  /** Each press counts anew. The page may be left by it: the message then stands over the next one. */
  press(cta: ContentCta, contentId: string, engagement: EngagementTracker): void {
    this.rewards.checkEarners('content', contentId, cta.id);
    void logged(this.groups.join(cta.addToGroup));
    if (cta.showCompleteOnCtaClicked) engagement.complete();
    if (cta.triggerSequenceNextOnCtaClick && this.timer.subjectTimer) this.timer.triggerNext = true;
    if (cta.route) {
      engagement.clicked(cta.route);
      void this.links.follow(cta.route);
    }
    if (cta.alertMessage) void this.ui.presentAlert(cta.showCompleteOnCtaClicked ? 'Complete' : 'Done', cta.alertMessage, null);
  }
}

import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';

import { chartLinkTexts } from '../../../rules/chart-link';
import { UiFeedbackService } from './uiFeedback.service';

/** The charts that staff have linked to a record. */
@Injectable({ providedIn: 'root' })
export class ChartLinksService {
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly platform = inject(Platform);

  /** The chosen one opens its chart. */
  async offer(urls: string[]): Promise<void> {
    const length = this.platform.is('ios') ? 50 : 70;
    const entry = (url: string) => ({
      text: chartLinkTexts(url, length).message,
      icon: 'play',
      run: () => void this.nav.navigateForward(url),
    });
    await this.ui.actions('Analytics', urls.map(entry));
  }

  /** A link that staff type; an empty text when nothing was typed, null when it was cancelled. */
  async ask(): Promise<string | null> {
    const answer = await this.ui.prompt('Analysis', [{ name: 'url', placeholder: '/chart?data....' }], 'Add');
    return answer && (answer['url'] ?? '');
  }
}

import { inject, Injectable } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';

import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { EmulationService } from '../theme/emulation.service';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Keyboard shortcuts: Shift with a letter, and "?" for the list of them. */
@Injectable({ providedIn: 'root' })
export class ZuvoHotkeysService {
  private readonly theme = inject(ThemeService);
  private readonly auth = inject(AuthService);
  private readonly analytics = inject(AnalyticsService);
  private readonly emulation = inject(EmulationService);
  private readonly ui = inject(UiFeedbackService);
  private readonly menus = inject(MenuController);
  private readonly nav = inject(NavController);

  private readonly shortcuts: Record<string, [description: string, run: () => unknown]> = {
    S: ['Toogle split pane.', () => (this.theme.splitDisabled = !this.theme.splitDisabled)],
    F: ['Toogle features menu', () => this.menus.toggle('start')],
    U: ['Toogle utility menu', () => this.menus.toggle('end')],
    C: ['If staff, to staff controls.', () => this.auth.staff && this.nav.navigateForward('/controls')],
    L: ['See app session logs for debugging', () => this.analytics.displayLogs()],
    H: ['To homepage', () => this.auth.goHome()],
    P: ['View phone simulation', () => this.togglePhone()],
    T: ['View tablet simulation', () => this.toggleTablet()],
    A: ['View fullscreen computer', () => this.toggleFull()],
  };

  defineHotkeys(): void {
    document.addEventListener('keydown', (event) => {
      if (event.repeat || event.ctrlKey || event.altKey || event.metaKey || isTyping(event)) return;
      const run = event.key === '?' ? () => this.cheatSheet() : event.shiftKey && this.shortcuts[event.key.toUpperCase()]?.[1];
      if (!run) return;
      event.preventDefault();
      run();
    });
  }

  togglePhone(): Promise<void> {
    return this.emulation.show('phone', { split: false });
  }

  toggleTablet(): Promise<void> {
    return this.emulation.show('tablet', { split: false });
  }

  toggleFull(): Promise<void> {
    return this.emulation.show('full', { split: false });
  }

  private cheatSheet(): void {
    const lines = Object.entries(this.shortcuts).map(([letter, [description]]) => `shift+${letter.toLowerCase()}: ${description}`);
    void this.ui.presentAlert('Keyboard Shortcuts', null, lines.join('<br>'));
  }
}

const isTyping = (event: KeyboardEvent): boolean => {
  const [at] = event.composedPath();
  return at instanceof HTMLElement && (at.isContentEditable || at.matches('input, textarea, select'));
};

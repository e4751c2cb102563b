import { Component, inject } from '@angular/core';

import { ThemeService } from '../services/theme/theme.service';

/** Shows and hides the menus beside the page, in its bar, where the window has room for them and the business wants the choice. */
@Component({
  selector: 'app-menus-switch',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @if (theme.splits) {
      <ion-button
        [icon]="theme.splitDisabled ? 'arrow-dropleft' : 'arrow-dropright'"
        aria-label="Side menus"
        (click)="theme.splitDisabled = !theme.splitDisabled"
      />
    }
  `,
})
export class MenusSwitchComponent {
  readonly theme = inject(ThemeService);
}

import { booleanAttribute, Component, inject, input } from '@angular/core';

import { ThemeService } from '../../../services/theme/theme.service';

/** The business's look on a small phone. It shows what the whole app shows, so it follows every choice. */
@Component({
  selector: 'app-phone-preview',
  standalone: false,
  host: { inert: '', 'aria-hidden': 'true' },
  template: `
    <ion-toolbar class="navbar">
      <ion-buttons slot="start"><ion-button icon="menu" /></ion-buttons>
      @if (logo(); as url) {
        <ion-title><img class="logo" alt="" [src]="url" /></ion-title>
      }
      <ion-buttons slot="end"><ion-button icon="more" /></ion-buttons>
    </ion-toolbar>
    <app-headingbar icon="color-wand" heading="Wizard" />
    @if (!short()) {
      <div class="content">
        <ion-card class="displayItem">
          <ion-item lines="none" [detail]="true">
            @if (theme.images.inappicon; as icon) {
              <ion-thumbnail slot="start"><img alt="" [src]="icon" /></ion-thumbnail>
            }
            <ion-label>
              <h2 class="header">Heading</h2>
              <p class="subheader">Subheading</p>
            </ion-label>
          </ion-item>
        </ion-card>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
      max-width: 300px;
      margin: 0 auto;
      box-sizing: border-box;
      border: 8px solid #24262b;
      border-radius: 28px;
      overflow: hidden;
      background: var(--contentbackground);
    }
    .content {
      height: 280px;
      padding: 8px;
      background: var(--contentbackground);
    }
    .logo {
      max-width: 100%;
      object-fit: contain;
    }
  `,
})
export class PhonePreviewComponent {
  readonly theme = inject(ThemeService);
  readonly logo = input<string | null>(null);
  /** Only the bars. */
  readonly short = input(false, { transform: booleanAttribute });
}

import { Component, computed, input, output } from '@angular/core';

import type { ContentCta } from '../../../records/content';

/** The buttons that staff have put at one place of content or of a sequence. */
@Component({
  selector: 'app-cta-buttons',
  standalone: false,
  template: `
    @for (cta of shown(); track $index) {
      <ion-button expand="block" [fill]="cta.fill || 'solid'" [color]="cta.color || 'primary'" (click)="pressed.emit(cta)">
        @if (cta.icon) {
          <ion-icon [slot]="cta.iconPosition || 'end'" [name]="cta.icon" />
        }
        {{ cta.cta }}
      </ion-button>
    }
  `,
  styles: ':host { display: contents; }',
})
export class CtaButtonsComponent {
  readonly ctas = input.required<readonly ContentCta[]>();
  readonly position = input.required<ContentCta['position']>();
  readonly shown = computed(() => this.ctas().filter(({ position }) => position === this.position()));
  readonly pressed = output<ContentCta>();
}

import { Component, computed, input, output } from '@angular/core';

import type { ContentCta } from '../../../records/content';

/** The buttons that staff have put at one place of content or of a sequence. */
@Component({
  selector: 'app-cta-buttons',
  standalone: false,
  host: { '[class.edge]': "position() === 'footer'" },
  template: `
    @for (cta of shown(); track $index) {
      <!-- The second half of a double click would earn its reward once more. -->
      <ion-button
        expand="block"
        [fill]="cta.fill || 'solid'"
        [color]="cta.color || 'primary'"
        (click)="$event.detail > 1 || pressed.emit(cta)"
      >
        @if (cta.icon) {
          <ion-icon [slot]="cta.iconPosition || 'end'" [name]="cta.icon" />
        }
        {{ cta.cta }}
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    // The theme's own colour may also be that of the ground: the edge shows where the button is, and the text keeps apart from it.
    ion-button {
      --border-width: 1px;
      --border-style: solid;
      --border-color: color-mix(in srgb, currentColor 35%, transparent);
    }
    ion-button:is([fill='outline'], [fill='clear']).ion-color-primary {
      --ion-color-base: color-mix(in srgb, var(--textcolor) 80%, var(--ion-color-primary)) !important;
    }
    :host(.edge) ion-button {
      --border-radius: 0;
    }
    // The last one reaches down to the edge of the screen, its words stay above the bar that phones show there.
    :host(.edge) ion-button:last-child {
      --padding-top: 0;
      --padding-bottom: var(--ion-safe-area-bottom, 0px);
      min-height: calc(48px + var(--ion-safe-area-bottom, 0px));
    }
    ion-button[fill='clear'] {
      --border-width: 0;
    }
  `,
})
export class CtaButtonsComponent {
  readonly ctas = input.required<readonly ContentCta[]>();
  readonly position = input.required<ContentCta['position']>();
  readonly shown = computed(() => this.ctas().filter(({ position }) => position === this.position()));
  readonly pressed = output<ContentCta>();
}

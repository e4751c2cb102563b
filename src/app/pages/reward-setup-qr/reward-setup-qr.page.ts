import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { encodeQR } from 'qr';

import type { RewardProgram } from '../../../records/reward-program';
import { modalResult } from '../../services/overlays/modal-result';

/** The code at the counter: customers scan it for a stamp, or type it. */
@Component({
  standalone: false,
  template: `
    @let it = program();
    <app-modal-page [title]="it.name | capitals" [result]="result">
      <div class="column">
        <div class="panel">
          <ion-item>
            <ion-label>
              <h2>{{ it.name }}</h2>
              <p>{{ it.description }}</p>
            </ion-label>
          </ion-item>
        </div>
        <div class="panel code">
          @if (it.password) {
            <div role="img" aria-label="QR code" [innerHTML]="drawing()"></div>
            <p>{{ it.password }}</p>
          } @else {
            <div>This program has no "QR Password" yet.</div>
          }
        </div>
      </div>
    </app-modal-page>
  `,
  styles: `
    .code {
      padding: 16px;
      text-align: center;
      div {
        max-width: min(420px, 60vh);
        margin: 0 auto;
      }
      p {
        margin: 8px 0 0;
        overflow-wrap: anywhere;
        font-size: 20px;
        letter-spacing: 0.08em;
      }
    }
  `,
})
export class RewardSetupQrPage {
  private readonly sanitizer = inject(DomSanitizer);
  readonly program = input.required<RewardProgram>();
  readonly result = modalResult();
  /** Lines alone: nothing of the text itself stands in the markup. */
  readonly drawing = computed(() => this.sanitizer.bypassSecurityTrustHtml(encodeQR(this.program().password, 'svg')));
}

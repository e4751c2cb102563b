/*
 * Shows a map with one marked point, which a pick on the map moves, and hands that point back when
 * Done closes the modal.
 */
import { Component, input, linkedSignal } from '@angular/core';

import type { Position } from '../../../rules/locations';
import { modalResult } from '../../services/overlays/modal-result';

/** A point on a map: to pick, or only to look at. */
@Component({
  standalone: false,
  template: `
    @let point = subjectLocation();
    <app-modal-page look="customer" title="Location" [result]="result">
      <div class="column">
        <ion-card class="displayItem">
          <app-map
            marked
            style="height: 400px"
            [lat]="point.lat"
            [lng]="point.lng"
            [zoom]="zoom() || 2"
            (pick)="subjectLocation.set($event)"
          />
        </ion-card>
        @if (mode() !== 'view') {
          <ion-button class="orderbutton" expand="block" (click)="set()"><ion-icon slot="start" name="add-circle" />Done</ion-button>
        }
      </div>
    </app-modal-page>
  `,
})
export class FormItemLocationPickerPage {
  readonly lat = input(0);
  readonly lng = input(0);
  /**
   * A zoom of 0 counts as none: the template then falls back to 2.
   */
  readonly zoom = input(2);
  readonly mode = input<string>();
  readonly result = modalResult<Position, 'set'>();
  /**
   * Starts from the inputs and is overwritten by a pick; a later change of lat or lng starts it
   * over. A null that gets in at run time becomes 0.
   */
  readonly subjectLocation = linkedSignal(() => ({ lat: this.lat() || 0, lng: this.lng() || 0 }));

  set(): void {
    void this.result.close('set', this.subjectLocation());
  }
}

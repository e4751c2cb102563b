import { Component } from '@angular/core';

@Component({
  standalone: false,
  template: `
    <app-staff-page title="Pos">
      <div class="column">
        <div class="panel">
          <ion-item><ion-label class="ion-text-center">Point of Sale (POS) system coming soon.</ion-label></ion-item>
        </div>
      </div>
    </app-staff-page>
  `,
})
export class PosPage {}

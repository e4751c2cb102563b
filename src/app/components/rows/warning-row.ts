import { Component } from '@angular/core';

/** Between the rows of a form: what staff should know about the one before. */
@Component({
  selector: 'app-warning-row',
  standalone: false,
  template: `
    <ion-item role="status">
      <ion-icon slot="start" name="warning" />
      <ion-label
        ><p><ng-content /></p
      ></ion-label>
    </ion-item>
  `,
})
export class WarningRowComponent {}

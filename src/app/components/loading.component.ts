import { Component } from '@angular/core';

/** Stands where something has not arrived yet. */
@Component({
  selector: 'app-loading',
  standalone: false,
  template: '<ion-spinner class="itemloadingspinner" name="crescent" aria-label="Loading" />',
  styles: ':host { display: contents; }',
})
export class LoadingComponent {}

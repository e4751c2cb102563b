import { Directive } from '@angular/core';

/** The kit draws these in another way on iPhones; in this app they look alike everywhere. */
@Directive({
  selector: 'ion-toolbar.navbar, ion-segment, ion-searchbar, ion-radio, ion-checkbox, ion-datetime',
  standalone: false,
  host: { mode: 'md' },
})
export class OneLookDirective {}

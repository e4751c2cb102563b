import { Component, input } from '@angular/core';

import { DEFAULT_PHOTO } from '../../../records/user';

/** A person's picture, or the usual one. */
@Component({
  selector: 'app-face',
  standalone: false,
  template: '<ion-avatar><img alt="" loading="lazy" [src]="photo() || usual" /></ion-avatar>',
})
export class FaceComponent {
  readonly photo = input.required<string | null | undefined>();
  readonly usual = DEFAULT_PHOTO;
}

import { Component, computed, input } from '@angular/core';

import { DEFAULT_PHOTO } from '../../../records/user';

/** A person's picture, or the usual one. */
@Component({
  selector: 'app-face',
  standalone: false,
  template: '<ion-avatar><img alt="" loading="lazy" [src]="address()" /></ion-avatar>',
})
export class FaceComponent {
  readonly photo = input.required<string | null | undefined>();
  /** Whoever stores a picture's address may store anything. */
  readonly address = computed(() => (typeof this.photo() === 'string' && this.photo()) || DEFAULT_PHOTO);
}

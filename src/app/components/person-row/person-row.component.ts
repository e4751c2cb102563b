import { Component, EventEmitter, input, Output } from '@angular/core';

import type { UserRecord } from '../../../records/user';
import { personName } from '../../../rules/person';

/** A person in a list: picture, name and e-mail, and what stands at the end of the row. */
@Component({
  selector: 'app-person-row',
  standalone: false,
  template: `
    @let it = person();
    <ion-item [lines]="lines()" [button]="!!link() || open.observed" [detail]="!!link()" [routerLink]="link()" (click)="open.emit()">
      <app-face slot="start" [photo]="it.photo" />
      <ion-label>
        <h2 class="header">{{ name(it) | capitals }}</h2>
        <p class="subheader">{{ it.email }}</p>
      </ion-label>
      <ng-content select="[end]" />
    </ion-item>
  `,
})
export class PersonRowComponent {
  readonly person = input.required<Pick<UserRecord, 'firstName' | 'lastName' | 'photo'> & { email: string | null }>();
  readonly link = input<unknown[] | null>(null);
  readonly lines = input<'none'>();
  @Output() readonly open = new EventEmitter<void>();
  readonly name = personName;
}

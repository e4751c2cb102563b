import { Component, computed, inject, input } from '@angular/core';

import { type Audience, AUTH_STATES, type NoneTexts, PLATFORMS, type StoredAudience } from '../../../records/kind';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';

/** Who sees a record: the section that every record with an audience has. Rows marked `first` stand before the usual ones, others after. */
@Component({
  selector: 'app-audience',
  standalone: false,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
  template: `
    @let it = record();
    @if (shown()) {
      <app-section title="Restrict" [folds]="true" [open]="false">
        <ng-content select="[first]" />
        <app-multi-row [label]="labels()[0]" [options]="states" [(value)]="it.authStates" />
        <app-multi-row [label]="labels()[1]" [options]="platforms" [(value)]="it.platforms" />
        @if (placed(); as many) {
          <app-multi-row label="Required Location" [options]="places.locations | choices: 'name' : 'small'" [(value)]="many.availableAt" />
        }
        <app-multi-row label="Required Groups" [options]="groups.allgroups | choices" [(value)]="it.requiredGroups" />
        <app-multi-row label="Restricted Groups" [options]="groups.allgroups | choices" [(value)]="it.restrictedGroups" />
        <app-text-row label="Restricted Message" placeholder="message" [(value)]="it.restrictedMessage" />
        <app-text-row label="Restricted Route" placeholder="/zuvo" [(value)]="it.restrictedRoute" />
        <ng-content />
      </app-section>
    }
  `,
})
export class AudienceComponent {
  readonly auth = inject(AuthService);
  readonly groups = inject(GroupsService);
  readonly places = inject(LocationService);
  readonly platforms = PLATFORMS as readonly string[];
  readonly states = AUTH_STATES as readonly string[];
  readonly record = input.required<Omit<Audience, 'availableAt'> & Pick<StoredAudience, 'availableAt'>>();
  readonly labels = input(['Required Authentication', 'Required Platform']);
  /** Who may set the audience: everybody on the staff, or developers alone. */
  readonly for = input.required<'staff' | 'developers'>();
  /** A record with one location has a row of its own for it. */
  readonly placed = computed(() => {
    const record = this.record();
    return Array.isArray(record.availableAt) ? (record as Audience) : null;
  });

  shown(): boolean {
    return this.for() === 'staff' || this.auth.developer;
  }
}

/** What a container shows while it holds nothing for a user. */
@Component({
  selector: 'app-none-texts',
  standalone: false,
  template: `
    @let it = record();
    <app-text-row label="None Message" placeholder="message" [(value)]="it.noneMessage" />
    <app-text-row label="None Route" placeholder="/zuvo" [(value)]="it.noneRoute" />
  `,
})
export class NoneTextsComponent {
  readonly record = input.required<NoneTexts>();
}

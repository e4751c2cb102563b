import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { FORM_COLLECTION } from '../../../records/form-collection';
import { visibleRecords } from '../../components/cards/visible-records';

/** The headings under which forms are filed. A row also leads to what the customer has sent of them. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="form collections" icon="list-box" tabs [list]="formCollections">
      <app-card-list>
        @for (it of formCollections.records | inSteps; track it.id) {
          <app-record-card swipes [title]="it.name | capitals" [picture]="it.photo" [icon]="it.icon" [link]="['/formcollections', it.id]">
            <app-swipe-option label="My Forms" icon="folder" (press)="nav.navigateForward(['/myforms/group', it.id])" />
          </app-record-card>
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class FormCollectionsPage {
  readonly nav = inject(NavController);
  readonly formCollections = visibleRecords(FORM_COLLECTION);
}

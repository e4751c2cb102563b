import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { FORM, type FormDefinition } from '../../../records/form';
import { FORM_COLLECTION } from '../../../records/form-collection';
import { type PageList, visibleRecords } from '../../components/cards/visible-records';

/** The forms of one collection, or all of them; those that make records of their own stand under an address of theirs. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Forms" icon="list-box" [back]="collectionId ? 'formcollections' : null" tabs [list]="this">
      <app-card-list>
        @for (it of records | inSteps; track it.id) {
          <app-record-card
            swipes
            [title]="it.name ?? ''"
            [picture]="it.coverImage"
            [icon]="it.icon"
            [link]="[it.object ? '/objects' : '/forms', it.id]"
          >
            <app-swipe-option label="My Forms" icon="folder" (press)="nav.navigateForward(['/myforms/form', it.id])" />
          </app-record-card>
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class FormsPage implements PageList {
  readonly nav = inject(NavController);
  readonly collectionId: string | undefined = inject(ActivatedRoute).snapshot.params['fcid'];
  private readonly ofObjects = inject(Router).url.includes('objects');
  private readonly forms = visibleRecords(FORM, this.collectionId ? [['collection', '==', this.collectionId]] : [], {
    kind: FORM_COLLECTION,
    id: this.collectionId,
  });
  readonly container = this.forms.container;

  /** What a form needs is there before somebody taps one. */
  ionViewDidEnter(): void {
    void import('../form/form.module');
  }

  get records(): FormDefinition[] | null {
    return this.forms.records?.filter(({ object }) => object === this.ofObjects) ?? null;
  }
}

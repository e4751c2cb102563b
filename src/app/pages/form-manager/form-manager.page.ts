import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';

import { FORM } from '../../../records/form';
import { FORM_COLLECTION } from '../../../records/form-collection';
import type { Query } from '../../../records/stored';
import { isKeptByStaff } from '../../../rules/objects';
import { titleCase } from '../../components/pipes/capitals';
import { recordList } from '../../components/record-list/record-list';
import { hasPage } from '../../services/has-page';

interface FormKind {
  where: Query['where'];
  /** What such forms are for, said while there is none. */
  empty: string;
}

const KINDS: Record<string, FormKind | undefined> = {
  submittable: {
    where: [
      ['noReview', '==', false],
      ['object', '==', false],
    ],
    empty:
      '"Submittable Forms" allow users to submit information to staff in a predefined format. For example: a medical induction, consent forms or a sales enquiry. You currently have no "Submittable Forms".',
  },
  tool: {
    where: [
      ['noReview', '==', true],
      ['object', '==', false],
    ],
    empty:
      '"Tool Forms" allow users to create information in a predefined format for their own benefit. For example: a gratitude exercise or journal entry. You currently have no "Tool Forms".',
  },
  object: {
    where: [['object', '==', true]],
    empty:
      '"Object Forms" allow you to define a format for data, from which objects can be created and managed by staff or users. For example: define a book object (e.g., title: text, year: number, pages: number), then create book objects according to this format. You currently have no "Object Forms".',
  },
};

/** The forms of one type, or all. An address without a type, as the editor returns to, keeps the one that was shown. */
@Component({
  standalone: false,
  template: `
    <app-record-list [list]="list" back="controls/forms" [title]="title" [empty]="empty">
      @for (form of list.shown | inSteps; track form.id) {
        <app-record-row [list]="list" [record]="form">
          {{ form.name | capitals }}
          @if (showsObjects && isKeptByStaff(form)) {
            <ion-button end slot="end" icon="list" aria-label="Objects" [routerLink]="['/objects', form.id]" />
          }
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class FormManagerPage {
  private readonly route = inject(ActivatedRoute);
  readonly showsObjects = hasPage('objects');
  type = this.route.snapshot.queryParamMap.get('type');

  readonly list = recordList(FORM, {
    where: () => this.kind?.where,
    addWith: () => (this.type ? { type: this.type } : {}),
    filter: { field: 'collection', kind: FORM_COLLECTION, label: 'Collection:', header: 'Groups', all: 'All Forms' },
    reordered: ['Reordered Forms', 'Forms reordered.'],
  });

  constructor() {
    this.route.queryParamMap.pipe(takeUntilDestroyed()).subscribe((parameters) => {
      const type = parameters.get('type');
      if (!type || type === this.type) return;
      this.type = type;
      this.list.readAnew();
    });
  }

  private get kind(): FormKind | undefined {
    return KINDS[this.type ?? ''];
  }

  get title(): string {
    return titleCase(`${this.type ?? ''} forms`.trim());
  }

  get empty(): string {
    return this.kind?.empty ?? '';
  }

  readonly isKeptByStaff = isKeptByStaff;
}

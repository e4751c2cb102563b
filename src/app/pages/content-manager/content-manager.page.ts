import { Component } from '@angular/core';

import { CONTENT } from '../../../records/content';
import { CONTENT_CONTAINER } from '../../../records/content-container';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Content"
      empty='"Content" can be used to display text, video or audio to users. For example: a FAQ article, learning videos or podcast series. You currently have no "Content".'
    >
      @for (item of list.shown | inSteps; track item.id) {
        <app-record-row [list]="list" [record]="item">
          {{ item.heading }}
          <ion-button end icon="people" aria-label="Readers" [routerLink]="['/contentEngagement', item.id]" />
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class ContentManagerPage {
  readonly list = recordList(CONTENT, {
    filter: {
      field: ['topicId', 'publicationId'],
      kind: CONTENT_CONTAINER,
      label: 'Container:',
      header: 'Containers',
      all: 'All Content',
    },
    reordered: ['Reordered Container', 'Containers reordered.'],
  });
}

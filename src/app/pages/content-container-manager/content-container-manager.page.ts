import { Component } from '@angular/core';

import { CONTENT_CONTAINER } from '../../../records/content-container';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Content Containers"
      empty='"Content Containers" are used to organise "Content". You currently have no "Content Containers".'
    >
      @for (container of list.shown | inSteps; track container.id) {
        <app-record-row [list]="list" [record]="container">{{ container.title }}</app-record-row>
      }
    </app-record-list>
  `,
})
export class ContentContainerManagerPage {
  readonly list = recordList(CONTENT_CONTAINER, {
    askEdit: 'Edit content container',
    reordered: ['Reordered Container', 'Containers reordered.'],
  });
}

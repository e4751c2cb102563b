import { Component } from '@angular/core';

import { CONTENT_CONTAINER } from '../../../records/content-container';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({
  standalone: false,
  template: `
    @let container = editor.record;
    <app-editor [editor]="editor">
      <app-section title="Container">
        <app-text-row label="Title" placeholder="title" [(value)]="container.title" />
        <app-area-row label="Description" placeholder="description" [rows]="1" [(value)]="container.description" />
        <app-picture-row [(value)]="container.coverImage" />
        <app-icon-row [(value)]="container.icon" />
      </app-section>
      <app-audience for="staff" [record]="container">
        <app-none-texts [record]="container" />
        @if (editor.mode === 'edit') {
          <app-toggle-row label="Archived" [(value)]="container.archived" />
        }
      </app-audience>
    </app-editor>
  `,
})
export class ContentContainerManagerCrudPage {
  readonly editor = recordEditor(CONTENT_CONTAINER, {
    title: 'Content Containers',
    back: 'controls',
    ask: { edit: 'Edit content container', delete: 'delete content container' },
    canAdd: ({ title }) => !!title,
    canSave: ({ title }) => !!title,
  });
}

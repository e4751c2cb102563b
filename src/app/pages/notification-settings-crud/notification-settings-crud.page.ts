import { Component, inject } from '@angular/core';

import { NOTIFICATION_PROGRAM } from '../../../records/notification-program';
import { recordEditor } from '../../components/record-editor/record-editor';
import { GroupsService } from '../../services/groups/groups.service';

/** Staff add, change and delete a notification programme. */
@Component({
  standalone: false,
  template: `
    @let program = editor.record;
    <app-editor [editor]="editor">
      <app-section title="Program" [folds]="true">
        <app-text-row label="Name" placeholder="name" [(value)]="program.name" />
        @if (addDisabledMessage; as message) {
          <ion-item
            ><ion-label color="danger"
              ><small>{{ message }}</small></ion-label
            ></ion-item
          >
        }
        <app-area-row label="Description" placeholder="description" [rows]="1" [(value)]="program.description" />
      </app-section>
      <app-audience [record]="program" for="staff" />
    </app-editor>
  `,
})
export class NotificationSettingsCrudPage {
  private readonly groups = inject(GroupsService);
  readonly editor = recordEditor(NOTIFICATION_PROGRAM, {
    title: 'Notification Groups',
    canAdd: () => !this.addDisabledMessage,
    prepare: (program, act) => {
      if (act === 'add') program.name = program.name.toLowerCase();
    },
  });

  /** Why the name can't be used. A stored programme may keep its own. */
  get addDisabledMessage(): string | null {
    const { id } = this.editor.record;
    const name = (this.editor.record.name ?? '').toLowerCase();
    const stored = this.editor.mode === 'edit' && this.groups.notificationtopics.find((program) => program.id === id);
    return stored && stored.name?.toLowerCase() === name ? null : this.groups.checkIfGroupNameIsUsed(name).error;
  }
}

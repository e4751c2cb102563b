/*
 * Lists the stored webhooks by name. One list object is handed to the frame and to each row, so
 * both work on the same state.
 */
import { Component } from '@angular/core';

import { WEBHOOK } from '../../../records/webhook';
import { recordList } from '../../components/record-list/record-list';

const EMPTY =
  '"Webhooks" allow you to have your app to send and recieve messages from other platforms, systems & apps. You current have no "Webhooks" setup.';

@Component({
  standalone: false,
  template: `
    <app-record-list [list]="hooks" title="Webhooks" back="controls/integrations" [empty]="empty">
      @for (hook of hooks.shown | inSteps; track hook.id) {
        <app-record-row [list]="hooks" [record]="hook">{{ hook.name }}</app-record-row>
      }
    </app-record-list>
  `,
})
export class StaffWebhooksPage {
  readonly hooks = recordList(WEBHOOK, { askEdit: 'Edit hook?' });
  /**
   * A template reads members of its class, not constants of the file, hence this field.
   */
  readonly empty = EMPTY;
}

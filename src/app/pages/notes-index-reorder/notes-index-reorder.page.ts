import { Component, computed, inject, input, linkedSignal } from '@angular/core';

import type { CustomObject } from '../../../records/custom-object';
import { type CustomerNote, customerNotesPath } from '../../../records/customer-note';
import type { FormDefinition } from '../../../records/form';
import { objectRow } from '../../../rules/objects';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

interface Row {
  picture?: string | null;
  heading: string | null;
  line?: string | null;
}

/** Customers drag their notes into order, which is stored here, or the records of a form, whose new order goes back to the opener. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="Reorder" [result]="result" [draft]="order()">
      <ion-button end icon="save" aria-label="Save" (click)="save()" />
      <div class="column">
        <div class="panel">
          <app-sortable [list]="order()">
            @for (record of order(); track record.id) {
              @let row = rowOf()(record);
              <ion-item>
                @if (row.picture !== undefined) {
                  <ion-thumbnail slot="start"><img alt="" [src]="row.picture || theme.images.inappicon" /></ion-thumbnail>
                }
                <ion-label>
                  <h2>{{ row.heading | capitals }}</h2>
                  @if (row.line !== undefined) {
                    <p>{{ row.line || 'none' }}</p>
                  }
                </ion-label>
                <ion-reorder slot="end" />
              </ion-item>
            }
          </app-sortable>
        </div>
      </div>
    </app-modal-page>
  `,
})
export class NotesIndexReorderPage {
  readonly theme = inject(ThemeService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);

  readonly notes = input<CustomerNote[]>();
  readonly objects = input<CustomObject[]>([]);
  /** Says which properties of the objects are shown. */
  readonly form = input<FormDefinition>();
  readonly result = modalResult<CustomObject[], 'reorder'>();

  readonly order = linkedSignal<(CustomerNote | CustomObject)[]>(() => [...(this.notes() ?? this.objects())]);
  readonly rowOf = computed(() => {
    const form = this.form();
    return (form ? (object: CustomObject) => objectRow(form, object) : noteRow) as (record: object) => Row;
  });

  async save(): Promise<void> {
    if (!this.notes()) return this.result.close('reorder', this.order() as CustomObject[]);
    const path = customerNotesPath(this.auth.uid ?? '');
    if (await this.ui.report(this.database.saveOrder(path, this.order()))) await this.result.close('reorder');
  }
}

const noteRow = ({ imageUrls, title, note }: CustomerNote): Row => ({ picture: imageUrls[0] ?? null, heading: title || note });

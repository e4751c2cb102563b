import { Component, computed, input, linkedSignal } from '@angular/core';

import { type FormItemConfiguration, type FormItemType, ITEM_KEYS } from '../../../records/form-item';
import { typedSetting } from '../../../rules/answers';
import { modalResult } from '../../services/overlays/modal-result';

/** One setting of a question by its stored name. A given one stays as it is until it is saved. */
@Component({
  standalone: false,
  template: `
    @let it = subjectConfiguration();
    <app-modal-page title="Configurations" [result]="result" [draft]="it">
      <app-entry-buttons end [mode]="mode()" (add)="addConfiguration()" (save)="editConfiguration()" (delete)="deleteConfiguration()" />
      <div class="column">
        <app-section title="">
          <app-select-row label="Key" [options]="availableKeys()" [(value)]="it.key" />
          @if (note(it.key); as note) {
            <ion-item>
              <ion-label class="ion-text-center">{{ note }}</ion-label>
            </ion-item>
          }
          <app-area-row label="Value" placeholder="configuration" [rows]="5" [value]="text(it.value)" (valueChange)="it.value = $event" />
        </app-section>
      </div>
    </app-modal-page>
  `,
})
export class FormItemConfigurationsPage {
  readonly mode = input<'add' | 'edit'>('add');
  readonly type = input.required<FormItemType | null>();
  readonly configuration = input<FormItemConfiguration>();
  readonly result = modalResult<FormItemConfiguration, 'add' | 'edit' | 'delete'>();
  readonly subjectConfiguration = linkedSignal<FormItemConfiguration>(() => ({ key: null, value: null, ...this.configuration() }));
  private readonly keys = computed(() => ITEM_KEYS.filter(({ on }) => on === this.type()));
  readonly availableKeys = computed(() => this.keys().map(({ keyName }) => keyName));

  note = (key: string | null): string | null => this.keys().find(({ keyName }) => keyName === key)?.note ?? null;

  text = (value: FormItemConfiguration['value']): string | null => (Array.isArray(value) ? value.join(',') : value);

  addConfiguration = (): Promise<void> => this.result.close('add', typedSetting(this.subjectConfiguration()));
  deleteConfiguration = (): Promise<void> => this.result.close('delete', this.subjectConfiguration());
  editConfiguration = (): Promise<void> => this.result.close('edit', typedSetting(this.subjectConfiguration()));
}

/*
 * Edits the part of a form that only object forms have, and offers a row for naming a property of
 * the records. The settings change the given form in place, so the page that owns it sees each
 * change without an event. A filter is typed into a draft and joins the form's list only when it
 * is added; the property row hands its value back through a two-way binding.
 */
import { Component, inject, input, model } from '@angular/core';

import { OBJECT_PROPERTY_MODES, OBJECT_STORAGE, type ObjectFilter, type ObjectStorageKind } from '../../../records/custom-object';
import type { FormDefinition } from '../../../records/form';
import { objectPathText, propertyKey } from '../../../rules/objects';
import { AuthService } from '../../services/auth/auth.service';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/**
 * A function, so that each draft is an object of its own.
 */
const newFilter = (): ObjectFilter => ({
  object_filter_id: '',
  object_filter_name: '',
  object_filter_byproperty: '',
  object_filter_operator: '',
  object_filter_value: '',
});

/** What an object form adds to a form: where its records are kept, and how their list looks. */
@Component({
  selector: 'app-object-settings',
  standalone: false,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
  templateUrl: './object-settings.component.html',
})
export class ObjectSettingsComponent {
  readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);
  private readonly ids = inject(GenerateIdService);
  readonly form = input.required<FormDefinition>();

  readonly storages = Object.entries(OBJECT_STORAGE).map(([value, { label, access }]) => ({
    value: value as ObjectStorageKind,
    label: `${label} - ${access}`,
  }));
  readonly modes = OBJECT_PROPERTY_MODES;
  readonly directions = ['asc', 'desc'] as const;
  readonly path = objectPathText;
  objectFilter = newFilter();
  showFilterIds = false;

  get security(): string {
    const kind = this.form().object_type;
    // Empty as long as no storage kind is chosen.
    return kind ? OBJECT_STORAGE[kind].access : '';
  }

  get filterIsComplete(): boolean {
    // The id is left out because a draft has none until it is added. The other fields must be
    // non-empty; a typed "0" counts as filled.
    const { object_filter_id: _id, ...typed } = this.objectFilter;
    return Object.values(typed).every(Boolean);
  }

  addObjectFilter(): void {
    // Adds a copy of the draft with a new id, then starts an empty draft. Completeness is not
    // checked here, so the caller has to look at filterIsComplete first.
    this.form().object_filters.push({ ...this.objectFilter, object_filter_id: this.ids.generatePushID() });
    this.objectFilter = newFilter();
  }

  async handleObjectFilter(filter: ObjectFilter): Promise<void> {
    const answers = ['Cancel', 'Show', 'Delete'] as const;
    const chosen = await this.ui.ask('Filter', null, answers, 'What would you like to do with this filter?');
    if (chosen === 'Show') await this.ui.presentAlert('Filter', null, JSON.stringify(filter));
    // Compares by identity: the filter must be the object from the list, as an equal copy would
    // remove nothing. Cancel changes nothing.
    if (chosen === 'Delete') this.form().object_filters = this.form().object_filters.filter((other) => other !== filter);
  }
}

/** A property of the records: typed, or chosen among the form's questions. */
@Component({
  selector: 'app-property-row',
  standalone: false,
  template: `
    <app-text-row [label]="label()" [placeholder]="placeholder()" [(value)]="value">
      @if (value()) {
        <ion-button end slot="end" icon="trash" [attr.aria-label]="'Remove ' + label()" (click)="value.set(none())" />
      } @else {
        <ion-button end slot="end" icon="add-circle" [attr.aria-label]="'Choose ' + label()" (click)="presentSelectProperty()" />
      }
    </app-text-row>
  `,
})
export class PropertyRowComponent<T extends string | null> {
  private readonly ui = inject(UiFeedbackService);
  readonly label = input.required<string>();
  readonly placeholder = input('property');
  readonly form = input.required<FormDefinition>();
  readonly value = model.required<T>();
  /**
   * What the trash button writes, so that each field gets its own form of empty, such as '' or
   * null. NoInfer leaves it to the bound value to decide T.
   */
  readonly none = input.required<NoInfer<T>>();

  async presentSelectProperty(): Promise<void> {
    const { items, object_property: mode } = this.form();
    // Offers the keys that the form's property mode gives its questions, not their names: with
    // 'replace_name', "Pages" is offered as "pages". A question without a key appears as an empty
    // choice.
    const keys = items.map((item) => propertyKey(item, mode) ?? '');
    // A null answer leaves the value as it was.
    const chosen = await this.ui.choose('Select', keys.map((key) => ({ value: key, label: key })), null, 'Add'); // prettier-ignore
    if (chosen !== null) this.value.set(chosen as T);
  }
}

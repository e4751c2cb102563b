import { Component, computed, ElementRef, inject, input, linkedSignal, viewChild } from '@angular/core';

import type { ObjectPropertyMode } from '../../../records/custom-object';
import { type FormItem, type FormItemConfiguration, type FormItemType, newFormItem } from '../../../records/form-item';
import { configValue, isOn } from '../../../rules/answers';
import { setSetting, setType } from '../../../rules/form-building';
import { propertyKey } from '../../../rules/objects';
import { fromField, toField } from '../../../rules/time';
import { entryList } from '../../components/entries/entry-list';
import { AuthService } from '../../services/auth/auth.service';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';

/** One question of a form. A given one is changed itself: the form behind the modal follows, also when the arrow closes it. */
@Component({ standalone: false, templateUrl: './form-item-manager.page.html' })
export class FormItemManagerPage {
  readonly auth = inject(AuthService);
  private readonly ids = inject(GenerateIdService);
  private readonly overlays = inject(Overlays);
  readonly mode = input<'add' | 'edit'>('add');
  readonly form = input<FormItem>();
  /** All questions of the form: earlier ones can decide whether this one is asked. */
  readonly items = input<readonly FormItem[]>([]);
  /** How records that exist already name the answers. */
  readonly recorded = input<ObjectPropertyMode | null>(null);
  readonly result = modalResult<FormItem, 'add' | 'edit' | 'delete'>();

  readonly subjectFormItem = linkedSignal(() => {
    const item = this.form() ?? newFormItem(null);
    item.id ??= this.ids.generatePushID();
    return item;
  });
  /** The property of the existing records, as long as the question is called what it was. */
  readonly recordedAs = computed(() => propertyKey(this.subjectFormItem(), this.recorded()));
  readonly dateParts = [
    { value: '', label: 'Day and time' },
    { value: 'D MMMM YYYY', label: 'Day' },
    { value: 'h:mm A', label: 'Time' },
    { value: 'MMMM YYYY', label: 'Month' },
  ];
  showConfigs = false;

  readonly configurations = entryList<FormItemConfiguration>(
    () => this.subjectFormItem().configurations,
    (configuration) => {
      const load = () =>
        import('../form-item-configurations/form-item-configurations.page').then((file) => file.FormItemConfigurationsPage);
      const type = this.subjectFormItem().type;
      return this.overlays.openModal(load, { mode: configuration ? 'edit' : 'add', type, configuration });
    },
  );

  private readonly nameRow = viewChild.required<unknown, ElementRef<HTMLElement>>('name', { read: ElementRef });

  readonly isOn = isOn;
  readonly propertyKey = propertyKey;

  setting = (key: string): string => String(configValue(this.subjectFormItem(), key) ?? '');
  set = (key: string, value: string | null): void => setSetting(this.subjectFormItem(), key, value);

  /** A pattern that staff have written themselves stays among the choices. */
  get datePatterns() {
    const pattern = this.setting('display_format');
    return this.dateParts.some(({ value }) => value === pattern) ? this.dateParts : [...this.dateParts, { value: pattern, label: pattern }];
  }

  day = (key: string): Date | null => fromField(this.setting(key));
  setDay = (key: string, day: Date | null): void => this.set(key, day && toField(day, 'date'));

  addFormItem = (): Promise<void> => this.result.close('add', this.subjectFormItem());
  editFormItem = (): Promise<void> => this.result.close('edit', this.subjectFormItem());
  deleteFormItem = (): Promise<void> => this.result.close('delete', this.subjectFormItem());

  /** What comes next is its name. */
  choose(type: FormItemType | null): void {
    const item = this.subjectFormItem();
    setType(item, type);
    if (!item.name) void this.nameRow().nativeElement.querySelector('ion-input')?.setFocus();
  }
}

import { Component, inject, input, linkedSignal } from '@angular/core';

import { type BookableWeeklyRecurranceConfig, newWeeklyRule } from '../../../records/bookable';
import { withoutZeros } from '../../../rules/time';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { GroupsService } from '../../services/groups/groups.service';
import { modalResult } from '../../services/overlays/modal-result';

/** Adds or changes a weekly class. It edits a copy: whoever takes it has to bring the dated classes in line. */
@Component({
  standalone: false,
  templateUrl: './bookable-weekly-recurrance-config-crud.page.html',
})
export class BookableWeeklyRecurranceConfigCrudPage {
  readonly groups = inject(GroupsService);
  private readonly ids = inject(GenerateIdService);
  readonly mode = input<'add' | 'edit'>('add');
  readonly config = input<BookableWeeklyRecurranceConfig>();
  readonly result = modalResult<BookableWeeklyRecurranceConfig, 'add' | 'edit'>();
  readonly subjectBookableWeeklyRecurranceConfig = linkedSignal(() => {
    const config = this.config();
    return config ? structuredClone(config) : { ...newWeeklyRule(), startTime: `${new Date().getHours()}:0` };
  });
  showAdvanced = false;

  save(): void {
    const rule = this.subjectBookableWeeklyRecurranceConfig();
    void this.result.close(this.mode(), {
      ...rule,
      id: rule.id ?? this.ids.generatePushID(),
      startTime: withoutZeros(rule.startTime),
    });
  }
}

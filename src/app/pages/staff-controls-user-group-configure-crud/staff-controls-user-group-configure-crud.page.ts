import { Component, input, linkedSignal } from '@angular/core';
import type { RangeCustomEvent } from '@ionic/angular';

import { blankDiscountCode, type DiscountCode } from '../../../records/discount-code';
import type { UserGroup } from '../../../records/user-group';
import { type DiscountedRecord, newGroupCode } from '../../../rules/group-discount';
import { titleCase } from '../../components/pipes/capitals';
import { modalResult } from '../../services/overlays/modal-result';

/** Asks whether a group joins a record's audience, or what its members pay less for a product or bookable. Stores nothing itself. */
@Component({
  standalone: false,
  templateUrl: './staff-controls-user-group-configure-crud.page.html',
  styleUrl: './staff-controls-user-group-configure-crud.page.scss',
})
export class StaffControlsUserGroupConfigureCrudPage {
  readonly type = input.required<'required' | 'restricted' | 'discount'>();
  readonly mode = input<'add' | 'edit'>('add');
  readonly group = input.required<UserGroup | null>();
  readonly feature = input.required<DiscountedRecord>();
  /** The group's codes for the record. The first is edited. */
  readonly codes = input<DiscountCode[]>([]);
  readonly result = modalResult<DiscountCode | null, 'save' | 'delete'>();
  readonly subjectDiscountCode = linkedSignal(() => this.startCode());

  readonly discountTypes = ['percentage', 'fixed'] as const;

  get title(): string {
    const title = `'${titleCase(this.feature().title)}'`;
    return this.type() === 'discount' ? `${titleCase(this.mode())} Discount ${title}` : title;
  }

  get amount(): string {
    const { type, percentage, fixedDiscount } = this.subjectDiscountCode();
    return type === 'percentage' ? `${percentage}%` : `$${fixedDiscount}`;
  }

  get question(): string {
    const { title, assetType } = this.feature();
    const name = this.group()?.name ?? '';
    if (this.type() !== 'discount') {
      const audience = this.type() === 'required' ? 'only show' : 'dont show';
      return titleCase(`"${audience}" "${title} (${assetType})" to users in the "${name}" user group?`);
    }
    const { type } = this.subjectDiscountCode();
    return titleCase(`${this.mode()} ${type} (${this.amount}) discount code to ${assetType} ${title} for users in the ${name} user group?`);
  }

  setPercentage(event: Event): void {
    this.subjectDiscountCode().percentage = Number((event as RangeCustomEvent).detail.value);
  }

  private startCode(): DiscountCode {
    const [group, code] = [this.group(), this.codes().at(0)];
    if (code) return structuredClone(code);
    return group?.id ? newGroupCode(this.feature(), { id: group.id, name: group.name }) : blankDiscountCode();
  }
}

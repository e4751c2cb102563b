import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { AUDIENCE_KINDS, type AudienceKind } from '../../../records/audience-kinds';
import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import type { DiscountCode } from '../../../records/discount-code';
import type { AudienceLists } from '../../../records/kind';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import {
  arranged,
  type BenefitRepresentation,
  type GroupMode,
  kindsFor,
  linkedChanges,
  representation,
} from '../../../rules/group-audience';
import { groupCodes, withGroupCode } from '../../../rules/group-discount';
import type { UserGroupConfigurerResult } from '../../services/auth/menu-tools.service';
import { changeEntries } from '../../services/database/change-entries';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What staff can decide, in the order in which it is offered. */
const CHOICES: { mode: GroupMode; chip: string; text(group: string): string }[] = [
  { mode: 'discounts for', chip: 'Discounts', text: (group) => `Provide discounts exclusive to users in the "${group}" group.` },
  { mode: 'only show', chip: 'Only Shows', text: (group) => `Make features only visible to users in the "${group}" group.` },
  { mode: 'dont show', chip: 'Dont Shows', text: (group) => `Make features invisible to users in the "${group}" group.` },
];

/** Which records the members of one user group see, and what they get cheaper. Every change is stored at once. */
@Component({
  standalone: false,
  templateUrl: './staff-controls-user-group-configure.page.html',
  styleUrl: './staff-controls-user-group-configure.page.scss',
})
export class StaffControlsUserGroupConfigurePage implements OnInit {
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly destroyed = inject(DestroyRef);

  readonly groupId = input.required<string>();
  /** Every address in the navigation: links to a record whose audience changes are told to the opener. */
  readonly flatpaths = input<string[]>([]);
  /** Staff asked for this by a button, not by saving a record with a new group. They are asked what they want in both cases. */
  readonly intention = input(false);
  readonly result = modalResult<UserGroupConfigurerResult, 'adjust'>();
  readonly choices = CHOICES;

  /** Null until it has arrived, and for a deleted group: without its record no discount is made. */
  userGroup: UserGroup | null = null;
  benefitRepresentations: BenefitRepresentation[] = [];
  loadingFeatures = true;
  customizing = false;
  mode: GroupMode | null = null;
  filterAsset: AudienceKind | null = null;
  /** One step back, in place of closing. */
  readonly back = { close: () => this.clearMode() };

  ngOnInit(): void {
    this.database
      .live<UserGroup>(`${USER_GROUP.path}/${this.groupId()}`)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((group) => (this.userGroup = group));
    void this.loadFeatures();
  }

  get name(): string {
    return this.userGroup?.name ?? '';
  }

  selectMode(mode: GroupMode): void {
    this.mode = mode;
  }

  clearMode(): void {
    this.mode = this.filterAsset = null;
  }

  /** The kinds that the list can be narrowed to: those with records. */
  returnRelevantFeatures(mode: GroupMode): AudienceKind[] {
    return kindsFor(mode).filter((kind) => this.benefitRepresentations.some(({ assetType }) => assetType === kind));
  }

  returnSorted(mode: GroupMode): BenefitRepresentation[] {
    return arranged(this.benefitRepresentations, mode, this.filterAsset);
  }

  returnRestrictedAdjustedInFlatroutes(): BenefitRepresentation[] {
    return linkedChanges(this.benefitRepresentations, this.flatpaths());
  }

  async addFeatureRestriction(event: Event, type: 'required' | 'restricted', feature: BenefitRepresentation): Promise<void> {
    const answer = await this.overlays.openPopover(popover, { type, feature, group: this.userGroup }, event);
    if (answer?.role === 'save') await this.changeAudience(feature, type, (others) => [...others, this.groupId()]);
  }

  removeGroup(type: 'required' | 'restricted', feature: BenefitRepresentation): Promise<void> {
    return this.changeAudience(feature, type, (others) => others);
  }

  async addDiscountCode(event: Event, feature: BenefitRepresentation): Promise<void> {
    const answer = await this.overlays.openPopover(popover, { type: 'discount', mode: 'add', feature, group: this.userGroup }, event);
    const code = answer?.data;
    if (code) await this.changeCodes(feature, (codes) => [...codes, code]);
  }

  /** Of several codes, which the settings of the store can hold, the first is changed. */
  async editDiscountCode(event: Event, feature: BenefitRepresentation): Promise<void> {
    feature.showDiscounts = false;
    const codes = feature.associatedDiscounts;
    const answer = await this.overlays.openPopover(
      popover,
      { type: 'discount', mode: 'edit', codes, feature, group: this.userGroup },
      event,
    );
    if (!answer) return;
    await this.changeCodes(feature, (stored) => withGroupCode(stored, codes[0], answer.role === 'delete' ? null : answer.data));
  }

  private async loadFeatures(): Promise<void> {
    const settings = await this.quiet(this.database.read<CheckoutSettings>(CHECKOUT_SETTINGS.path), null);
    for (const kind of kindsFor('only show')) {
      const records = await this.quiet(this.database.readList(AUDIENCE_KINDS[kind].path), []);
      this.benefitRepresentations.push(
        ...records.map((record) => representation(record, kind, this.groupId(), settings?.discountCodes ?? [])),
      );
    }
    this.loadingFeatures = false;
  }

  /** What can't be read is left out. */
  private quiet<T>(read: Promise<T>, nothing: T): Promise<T> {
    return read.catch((error: unknown) => {
      console.error(error);
      return nothing;
    });
  }

  /** Works on the stored list, so that what others have changed since the modal opened stays. */
  private async changeAudience(
    feature: BenefitRepresentation,
    type: 'required' | 'restricted',
    change: (others: string[]) => string[],
  ): Promise<void> {
    const field = type === 'required' ? 'requiredGroups' : 'restrictedGroups';
    const path = `${feature.path}/${feature.id}`;
    const work = this.database.transaction(async (transaction) => {
      const stored = await transaction.read<Partial<AudienceLists>>(path);
      if (!stored) throw new Error('This record no longer exists.');
      const groups = change((stored[field] ?? []).filter((group) => group !== this.groupId()));
      transaction.update(path, { [field]: groups });
      return groups;
    });
    if (!(await this.ui.report(work))) return;
    feature[type] = await work;
    feature[type === 'required' ? 'adjustedRequired' : 'adjustedRestricted'] = true;
  }

  private async changeCodes(
    feature: BenefitRepresentation,
    change: (codes: readonly DiscountCode[]) => DiscountCode[] | null,
  ): Promise<void> {
    const work = changeEntries(this.database, CHECKOUT_SETTINGS, 'discountCodes', (stored) => {
      const codes = change(stored);
      if (!codes) throw new Error('This discount code has been changed or deleted elsewhere.');
      return codes;
    });
    if (await this.ui.report(work)) feature.associatedDiscounts = groupCodes(await work, this.groupId(), feature.id);
  }
}

const popover = () =>
  import('../staff-controls-user-group-configure-crud/staff-controls-user-group-configure-crud.page').then(
    (file) => file.StaffControlsUserGroupConfigureCrudPage,
  );

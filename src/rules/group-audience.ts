import { AUDIENCE_KINDS, type AudienceKind } from '../records/audience-kinds';
import type { DiscountCode } from '../records/discount-code';
import type { AudienceLists } from '../records/kind';
import type { Stored } from '../records/stored';
import { groupCodes } from './group-discount';
import { type AudienceAdjustment, namesRecord } from './record-links';

/** A record as staff see it from the side of one user group. */
export interface BenefitRepresentation extends AudienceAdjustment {
  title: string;
  assetType: AudienceKind;
  path: string;
  /** The group's own codes for this product or bookable. */
  associatedDiscounts: DiscountCode[];
  showDiscounts: boolean;
}

/** What staff decide about a group: what it gets cheaper, what only it sees, and what it does not see. */
export type GroupMode = 'discounts for' | 'only show' | 'dont show';

const DISCOUNTED: readonly AudienceKind[] = ['Product', 'Bookable'];

export const kindsFor = (mode: GroupMode): AudienceKind[] =>
  (Object.keys(AUDIENCE_KINDS) as AudienceKind[]).filter((kind) => mode !== 'discounts for' || DISCOUNTED.includes(kind));

type Titled = Stored & Partial<AudienceLists> & { name?: string | null; heading?: string | null; title?: string | null };

export const representation = (
  record: Titled,
  assetType: AudienceKind,
  group: string,
  codes: readonly DiscountCode[],
): BenefitRepresentation => ({
  id: record.id ?? '',
  title: record.name || record.heading || record.title || '',
  assetType,
  path: AUDIENCE_KINDS[assetType].path,
  required: record.requiredGroups ?? [],
  restricted: record.restrictedGroups ?? [],
  associatedDiscounts: groupCodes(codes, group, record.id ?? ''),
  adjustedRequired: false,
  adjustedRestricted: false,
  showDiscounts: false,
});

const weight = (row: BenefitRepresentation, mode: GroupMode): number =>
  ({ 'discounts for': row.associatedDiscounts, 'only show': row.required, 'dont show': row.restricted })[mode].length;

/** The rows of a mode: those with the most settings first. */
export const arranged = (rows: readonly BenefitRepresentation[], mode: GroupMode, kind: AudienceKind | null): BenefitRepresentation[] =>
  rows
    .filter(({ assetType }) => kindsFor(mode).includes(assetType) && (!kind || kind === assetType))
    .sort((one, other) => weight(other, mode) - weight(one, mode));

/** The changed records that the navigation leads to, once for each link. */
export const linkedChanges = (rows: readonly BenefitRepresentation[], routes: readonly string[]): BenefitRepresentation[] =>
  rows
    .filter(({ adjustedRequired, adjustedRestricted }) => adjustedRequired || adjustedRestricted)
    .flatMap((row) => routes.filter((route) => namesRecord(route, row.id)).map(() => row));

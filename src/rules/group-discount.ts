import { blankDiscountCode, type DiscountCode } from '../records/discount-code';

/** A product or bookable that the members of a group get cheaper. */
export interface DiscountedRecord {
  id: string;
  title: string;
  assetType: string;
}

/** The codes that apply by themselves to one record for the members of a group. */
export const groupCodes = (codes: readonly DiscountCode[], group: string, record: string): DiscountCode[] =>
  codes.filter(({ onlyGroup, onlyProduct, onlyBookable }) => onlyGroup === group && (onlyProduct === record || onlyBookable === record));

/** A group's new code for a product or bookable. It takes everything off until staff say how much. */
export function newGroupCode({ id, title, assetType }: DiscountedRecord, group: { id: string; name: string | null }): DiscountCode {
  const target: Partial<DiscountCode> =
    assetType === 'Bookable' ? { onlyBookable: id, restrictedUse: 'bookings' } : { onlyProduct: id, restrictedUse: 'purchases' };
  const name = `${title}_usergroup_${group.name ?? ''}`;
  return { ...blankDiscountCode(), ...target, percentage: 100, name, code: id, onlyGroup: group.id, autoApply: true };
}

/**
 * The list with a group's code replaced, or taken out by null. Codes have no id, and two products may share a title: the name counts
 * together with the group and the record. Null when the code is gone.
 */
export function withGroupCode(codes: readonly DiscountCode[], code: DiscountCode, next: DiscountCode | null): DiscountCode[] | null {
  const fields = ['name', 'onlyGroup', 'onlyProduct', 'onlyBookable'] as const;
  const place = codes.findIndex((stored) => fields.every((field) => stored[field] === code[field]));
  return place < 0 ? null : [...codes.slice(0, place), ...(next ? [next] : []), ...codes.slice(place + 1)];
}

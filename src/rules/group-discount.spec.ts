import { blankDiscountCode } from '../records/discount-code';
import { groupCodes, newGroupCode, withGroupCode } from './group-discount';

const gold = { id: 'gold', name: 'gold members' };
const mat = newGroupCode({ id: 'mat', title: 'mat', assetType: 'Product' }, gold);
const otherMat = newGroupCode({ id: 'mat-2', title: 'mat', assetType: 'Product' }, gold);
const massage = newGroupCode({ id: 'massage', title: 'massage', assetType: 'Bookable' }, gold);

test('a new code applies by itself, to one record and for one group', () => {
  const shared = { type: 'percentage', percentage: 100, autoApply: true, onlyGroup: 'gold', onlyUid: null };
  expect(mat).toMatchObject({ ...shared, name: 'mat_usergroup_gold members', code: 'mat', onlyProduct: 'mat', restrictedUse: 'purchases' });
  expect(massage).toMatchObject({ ...shared, onlyProduct: null, onlyBookable: 'massage', restrictedUse: 'bookings' });
});

test('of two products with one title only the meant one gets a new discount', () => {
  const codes = [{ ...blankDiscountCode(), name: mat.name }, otherMat, mat, massage];
  const half = { ...mat, percentage: 50 };
  expect(withGroupCode(codes, mat, half)).toEqual([codes[0], otherMat, half, massage]);
  expect(withGroupCode(codes, massage, null)).toEqual([codes[0], otherMat, mat]);
  expect(withGroupCode([otherMat], mat, half)).toBeNull();
  expect(groupCodes(codes, 'gold', 'mat')).toEqual([mat]);
});

import { blankDiscountCode, type DiscountCode } from '../records/discount-code';
import { automaticCode, type Claimant, claimCode, discountAmount, type DiscountUse } from './discount';

const now = new Date('2026-05-01T10:00:00Z');
const code = (more: Partial<DiscountCode> = {}): DiscountCode => ({ ...blankDiscountCode(), code: 'SPRING', ...more });
const user: Claimant = { uid: 'ann', lastPurchase: null, inGroup: (id) => id === 'all' || id === 'gold' };
const regular = { ...user, lastPurchase: new Date(0) };
const order: DiscountUse = { kind: 'order' };
const line: DiscountUse = { kind: 'line', id: 'shirt' };
const booking: DiscountUse = { kind: 'booking', id: 'massage' };

describe('discount codes', () => {
  it.each([
    ['percentage', 15, 19.99, 3],
    ['percentage', 10, 10.05, 1.01],
    ['percentage', 150, 10, 15],
    ['fixed', 20, 15, 15],
    ['fixed', 14.5, 15, 14.5],
  ] as const)('a %s code of %d on %d takes off %d', (type, value, amount, off) =>
    expect(discountAmount(code({ type, percentage: value, fixedDiscount: value }), amount)).toBe(off),
  );

  it.each<[string, Partial<DiscountCode>, DiscountUse, Claimant, string | null]>([
    ['no limits', {}, order, user, null],
    ['a first purchase', { firstPurchase: true }, order, user, null],
    ['a later purchase', { firstPurchase: true }, booking, regular, 'This code is only for first purchases. Your account shows previous'],
    ['a code for bookings, on an order', { restrictedUse: 'bookings' }, order, user, 'This code is only for bookings, not purchases.'],
    ['a code for one product, on an order', { onlyProduct: 'shirt' }, order, user, 'This code is only for indivudual products'],
    ['a code for one bookable, on an order', { onlyBookable: 'massage' }, order, user, null],
    ['a code without product, on a line', {}, line, user, 'This code is not for individual products.'],
    ['a code for another product', { onlyProduct: 'shoes' }, line, user, 'This code is not designated for use with this product.'],
    ['a code for bookings and this product', { onlyProduct: 'shirt', restrictedUse: 'bookings' }, line, user, null],
    ['a code for purchases, on a booking', { restrictedUse: 'purchases' }, booking, user, 'This code is only for purchases, not bookings.'],
    ['a code for another bookable', { onlyBookable: 'sauna' }, booking, user, 'This code is not applicable to this bookable.'],
    ['a code for a product and this bookable', { onlyProduct: 'shoes', onlyBookable: 'massage' }, booking, user, null],
    ['the group of everybody', { onlyGroup: 'all' }, order, user, null],
    ['a group without the user', { onlyGroup: 'silver' }, order, user, 'You are not in the correct group to use this code.'],
    ['an expiry at this moment', { expiryDate: now }, order, user, null],
    ['an expiry just before', { expiryDate: new Date(+now - 1) }, order, user, 'This code has expired.'],
    ['a code for somebody else', { onlyUid: 'ben' }, order, user, 'This code is designated for use only by another user.'],
  ])('%s', (_name, limits, use, claimant, reason) => {
    const claim = claimCode([code(limits)], 'SPRING', use, claimant, now);
    if (reason === null) expect(claim.code).toEqual(code(limits));
    else expect(claim).toEqual({ code: null, refusal: expect.stringMatching(new RegExp(`^${reason}.* Please try again$`)) });
  });

  it('are found by their exact text, the first one only', () => {
    const codes = [code({ code: '' }), code({ onlyUid: 'ben' }), code()];
    const missing = { code: null, refusal: 'No code found. Please try again' };
    for (const typed of ['spring', ' SPRING', '']) expect(claimCode(codes, typed, order, user, now)).toEqual(missing);
    expect(claimCode(codes, 'SPRING', order, user, now).code).toBeNull();
  });

  it.each<[string, Partial<DiscountCode>, boolean]>([
    ['for the user', { onlyUid: 'ann' }, true],
    ['for a group of the user, though somebody else is named', { onlyUid: 'ben', onlyGroup: 'gold' }, true],
    ['for another group', { onlyGroup: 'silver' }, false],
    ['for nobody in particular', {}, false],
    ['for another product', { onlyUid: 'ann', onlyProduct: 'shoes' }, false],
    ['to be typed', { onlyUid: 'ann', autoApply: false }, false],
    ['that expired, after a first purchase', { onlyUid: 'ann', expiryDate: new Date(0), firstPurchase: true }, true],
  ])('apply by themselves %s: %s', (_name, limits, applies) => {
    const codes = [code({ autoApply: true, onlyProduct: 'shirt', ...limits })];
    expect(automaticCode(codes, 'product', 'shirt', regular)).toBe(applies ? codes[0] : null);
    expect(automaticCode(codes, 'bookable', 'shirt', regular)).toBeNull();
    expect(automaticCode(codes, 'product', 'shirt', null)).toBeNull();
  });
});

import { blankDiscountCode } from '../records/discount-code';
import type { CartItem } from '../records/order';
import { PRODUCT } from '../records/product';
import { PRODUCT_OPTION } from '../records/product-option';
import { isSameLine, newLine, withClaim, withCode, withQuantity, withRewards } from './cart';
import { orderedCopy } from './price';
import { cartLine as line } from './testing';

const money = ({ price, discount }: CartItem) => ({ price, discount });
const fixed = { ...blankDiscountCode(), type: 'fixed' as const, fixedDiscount: 20 };
const percentage = { ...blankDiscountCode(), percentage: 15 };
const both = withClaim(withCode(line(10, 3), percentage), 'coffee', 50);

describe('a line of the cart', () => {
  it('keeps the chosen options and equals lines with the same ones', () => {
    const option = (id: string, active: boolean) => ({ ...PRODUCT_OPTION.blank(), id, active });
    const product = orderedCopy({ ...PRODUCT.blank(), id: 'shirt' }, []);
    const [ab, ba, a, none] = [
      [option('a', true), option('b', true)],
      [option('b', true), option('c', false), option('a', true)],
      [option('a', true), option('b', false)],
      [],
    ].map((options) => newLine({ ...product, options }, 1));
    expect(a.product.options).toEqual([option('a', true)]);
    expect([ba, a, none].map((other) => isSameLine(ab, other))).toEqual([true, false, false]);
    expect(isSameLine(none, newLine({ ...product, id: 'shoes' }, 1))).toBe(false);
  });

  it.each([
    ['three units', line(19.99, 3), { price: 59.97, discount: 0 }],
    ['a fixed code above the price', withCode(line(15, 1), fixed), { price: 0, discount: 15 }],
    ['a fixed code, once a line', withCode(line(15, 2), fixed), { price: 10, discount: 20 }],
    ['a percentage', withCode(line(19.99, 1), percentage), { price: 16.99, discount: 3 }],
    ['more than the whole price', withCode(line(10, 1), { ...percentage, percentage: 150 }), { price: 0, discount: 15 }],
    ['a code taken off', withCode(withCode(line(10, 1), { ...percentage, percentage: 150 }), null), { price: 10, discount: 0 }],
    ['a code and a new quantity', withQuantity(withCode(line(10, 1), percentage), 3), { price: 25.5, discount: 4.5 }],
    ['a claim, on every unit', withClaim(line(10, 3), 'coffee', 50), { price: 15, discount: 15 }],
    ['a claim and a new quantity', withQuantity(withClaim(line(9.99, 2), 'coffee', 100), 3), { price: 0, discount: 29.97 }],
    ['a claim taken back', withClaim(withClaim(line(10, 3), 'coffee', 100), null, 0), { price: 30, discount: 0 }],
    ['a code and a claim', both, { price: 10.5, discount: 19.5 }],
    ['a code taken from a claim', withCode(both, null), { price: 15, discount: 15 }],
    ['a claim taken from a code', withClaim(both, null, 0), { price: 25.5, discount: 4.5 }],
    ['a code, a claim and a new quantity', withQuantity(both, 1), { price: 3.5, discount: 6.5 }],
  ])('with %s', (_name, changed, expected) => expect(money(changed)).toEqual(expected));

  it('is eligible for the rewards that its customer can afford', () => {
    const claimable = (program: string, units: number) =>
      (program === 'points' ? 10 : program === 'coffee' ? 2 : 0) >= units && program !== 'none';
    const own = { rewardPrograms: ['none', 'coffee'], rewardClaimable: true, rewardCost: 2 };
    const cart = [
      line(10, 2, own),
      line(10, 1, own),
      line(10, 1, own),
      line(10, 1, { ...own, rewardClaimable: false }),
      line(10, 2, { id: 'towel' }),
      line(10, 3, { id: 'towel' }),
    ];
    const offers = (id: string) => (id === 'towel' ? [{ rewardProgramId: 'points', claimCost: 5, claimDiscount: 50 }] : []);
    const lines = withRewards(cart, { offers, claimable, required: () => 0 });
    expect(lines.map(({ rewardEligible }) => rewardEligible)).toEqual([null, 'coffee', null, null, 'points', null]);
    expect(lines[4].product).toMatchObject({ rewardCost: 5, rewardPercentageDiscount: 50 });
    expect(cart[4].product.rewardCost).toBeNull();
  });

  it('claims with the same units once, and only while its customer has them', () => {
    const offers = () => [{ rewardProgramId: 'coffee', claimCost: 10, claimDiscount: 100 }];
    const rewards = (units: number) => ({ offers, claimable: (_: string, cost: number) => units >= cost, required: () => 10 });
    const marked = (cart: CartItem[], units: number) => withRewards(cart, rewards(units));
    const [first, second] = marked([line(4, 1), line(5, 1)], 10);
    const cart = [first, withClaim(second, 'coffee', 100)];
    const state = (units: number) =>
      marked(cart, units).map(({ rewardEligible, rewardActive, price }) => [rewardEligible, rewardActive, price]);
    const free = ['coffee', 'coffee', 0];
    expect(state(10)).toEqual([[null, null, 4], free]);
    expect(state(20)).toEqual([['coffee', null, 4], free]);
    expect(state(9)).toEqual([
      [null, null, 4],
      [null, null, 5],
    ]);

    const priceless = line(10, 2, { rewardPrograms: ['coffee'], rewardClaimable: true });
    const [{ rewardEligible, product }] = withRewards([priceless], { ...rewards(20), offers: () => [] });
    expect([rewardEligible, product.rewardCost]).toEqual(['coffee', 10]); // those of the programme, for each unit
  });
});

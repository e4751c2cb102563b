import { BOOKABLE, type Bookable, type BookableItem, NEW_ITEMS } from '../records/bookable';
import { blankDiscountCode } from '../records/discount-code';
import { newRewardRule } from '../records/reward-program';
import { claimFor, linePrice, linesOff, linesTotal, priceLines, type Reduction, type Stamps } from './booking-price';

const items = (...prices: number[]): BookableItem[] => prices.map((price, index) => ({ ...NEW_ITEMS.recurring(`i${index}`), price }));
const percentage = (percent: number): Reduction => ({ code: { ...blankDiscountCode(), percentage: percent } });
const fixed = (fixedDiscount: number): Reduction => ({ code: { ...blankDiscountCode(), type: 'fixed', fixedDiscount } });

it.each<[string, number[], number, Reduction, number[], number]>([
  ['two attendees', [15], 2, null, [30], 0],
  ['two and a half', [15], 2.5, null, [30], 0],
  ['nobody, or less', [15], -1, null, [0], 0],
  ['a code, rounded half up', [45], 1, percentage(12.5), [39.37], 5.63],
  ['a code that is rounded for each class', [12.5, 7.25], 1, percentage(10), [11.25, 6.52], 1.98],
  ['a fixed code for each class, as far as it goes', [20, 3, 10], 1, fixed(5), [15, 0, 5], 13],
  ['a code on all attendees', [20], 3, fixed(5), [55], 5],
  ['a code of more than everything', [20], 1, percentage(150), [0], 20],
  ['a claim, which is not rounded', [9.99], 1, { percentage: 50 }, [4.995], 4.995],
])('prices %s', (_name, prices, attendees, reduction, expected, off) => {
  const lines = priceLines(items(...prices), attendees, reduction);
  expect([lines.map((line) => linePrice(line, attendees)), linesOff(lines)]).toEqual([expected, off]);
  expect(linesTotal(lines, attendees)).toBeCloseTo(expected.reduce((total, price) => total + price));
});

describe('a claim', () => {
  const bookable = (more: Partial<Bookable>): Bookable => ({ ...BOOKABLE.blank(), id: 'yoga', ...more });
  const own = { rewardPrograms: ['card'], rewardClaimable: true, rewardCost: 4, rewardPercentageDiscount: 50 };
  const offer = newRewardRule({ rewardProgramId: 'club', claimCost: 3, claimDiscount: 80 });
  const stamps = (held: Record<string, number>, offers = [offer]): Stamps => ({
    offers: () => offers.filter(({ rewardProgramId, claimCost }) => held[rewardProgramId as string] >= claimCost),
    claimable: (program, units) => program in held && held[program] >= (units || 10),
    program: (id) => (id in held ? { requiredStamps: 10, discountOnClaim: 25 } : null),
  });
  const [one, two] = [items(10), items(10, 10)];
  const barred = [...one, { ...one[0], rewardClaimable: false }];

  it.each<[string, Bookable, BookableItem[], Stamps, ReturnType<typeof claimFor>]>([
    ['by the rule of a programme', bookable({}), one, stamps({ club: 3 }), { program: 'club', percentage: 80, cost: 3 }],
    ['without enough stamps', bookable({}), one, stamps({ club: 2 }), null],
    ['by the bookable itself', bookable(own), one, stamps({ card: 4 }), { program: 'card', percentage: 50, cost: 4 }],
    [
      'by both: the last programme, on the terms of the rule',
      bookable(own),
      one,
      stamps({ club: 3, card: 3 }),
      { program: 'card', percentage: 80, cost: 3 },
    ],
    ['for two classes', bookable({}), two, stamps({ club: 6 }), { program: 'club', percentage: 80, cost: 6 }],
    ['for two classes with stamps for one', bookable({}), two, stamps({ club: 5 }), null],
    ['for a class that takes none', bookable(own), barred, stamps({ club: 9, card: 9 }), null],
    [
      'without terms: those of the programme',
      bookable({ ...own, rewardCost: null, rewardPercentageDiscount: 0 }),
      one,
      stamps({ card: 10 }, []),
      { program: 'card', percentage: 25, cost: 10 },
    ],
  ])('%s', (_name, subject, wanted, held, expected) => expect(claimFor(subject, wanted, held)).toEqual(expected));
});

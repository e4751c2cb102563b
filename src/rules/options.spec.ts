import { PRODUCT_OPTION, type ProductOption } from '../records/product-option';
import { chosenOptions, isClosed, keptChoice, missingCategories, optionCategories, optionGroups, optionsOf, toggled } from './options';

const option = (id: string, category: string, more: Partial<ProductOption> = {}): ProductOption => ({
  ...PRODUCT_OPTION.blank(),
  id,
  category,
  ...more,
});
const small = option('s', 'size');
const large = option('l', 'size');
const red = option('r', 'colour', { active: true });
const all = [small, red, large];

describe('options of a product', () => {
  it('follow the product, without deleted ones, under categories in order of first occurrence', () => {
    expect(optionsOf(['l', 'gone', 's'], all)).toEqual([large, small]);
    expect(optionCategories(all)).toEqual([
      { name: 'size', options: [small, large] },
      { name: 'colour', options: [red] },
    ]);
  });

  it('stand in the library under their groups, each with categories of its own', () => {
    const [hot, cold, plain] = [['hot'], ['cold'], ['']].map(([categoryGroup]) => option(categoryGroup, 'size', { categoryGroup }));
    expect(optionGroups([hot, cold, plain]).map(({ group, categories }) => [group, categories[0].category, categories[0].options])).toEqual(
      [
        ['hot', 'size', [hot]],
        ['cold', 'size', [cold]],
        ['', 'size', [plain]],
      ],
    );
  });

  it('start as stored and keep the choice when the offer changes', () => {
    expect(keptChoice(all)).toEqual(['r']);
    expect(keptChoice([large, red], [small, red], ['s'])).toEqual([]);
    expect(keptChoice([small, large, red], [small, red], ['s'])).toEqual(['s']);
  });

  it('are limited to one a category where the product says so', () => {
    const rules = { mandatoryCategorySelect: false, disallowMultiInCategorySelect: true };
    const choice = toggled([], 's');
    expect(all.map((each) => isClosed(each, all, choice, rules))).toEqual([false, false, true]);
    expect(isClosed(large, all, toggled(choice, 's'), rules)).toBe(false);
    expect(isClosed(large, all, choice, { ...rules, disallowMultiInCategorySelect: false })).toBe(false);
  });

  it('are required from every category where the product says so', () => {
    const rules = { mandatoryCategorySelect: true, disallowMultiInCategorySelect: false };
    expect(missingCategories(all, ['s'], rules)).toEqual(['colour']);
    expect(missingCategories(all, ['s', 'r'], rules)).toEqual([]);
    expect(missingCategories(all, [], { ...rules, mandatoryCategorySelect: false })).toEqual([]);
  });

  it('go into the cart as marked copies', () => {
    expect(chosenOptions(all, ['l'])).toEqual([{ ...large, active: true }]);
    expect(large.active).toBe(false);
  });
});

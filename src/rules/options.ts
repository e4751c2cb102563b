import type { Product } from '../records/product';
import type { ProductOption } from '../records/product-option';

export interface OptionCategory {
  name: string;
  options: ProductOption[];
}

/** A branch of the option library with its twigs; `show` says what is unfolded. */
export interface OptionGroup {
  group: string;
  show: boolean;
  categories: { category: string; show: boolean; options: ProductOption[] }[];
}

/** How a product wants its options chosen. */
export type OptionRules = Pick<Product, 'mandatoryCategorySelect' | 'disallowMultiInCategorySelect'>;

/** What a customer has ticked, by option id: the records belong to the whole library and never change with a choice. */
export type Choice = readonly string[];

export const isChosen = (choice: Choice, option: ProductOption): boolean => option.id !== null && choice.includes(option.id);

/** The options with these ids, in this order. A deleted option leaves its id behind in products. */
export const optionsOf = (ids: readonly string[], library: readonly ProductOption[]): ProductOption[] =>
  ids.flatMap((id) => library.find((option) => option.id === id) ?? []);

/** Categories in the order in which they first occur. */
export function optionCategories(options: readonly ProductOption[]): OptionCategory[] {
  const categories = new Map<string, ProductOption[]>();
  for (const option of options) categories.set(option.category, [...(categories.get(option.category) ?? []), option]);
  return [...categories].map(([name, members]) => ({ name, options: members }));
}

/** The library as a tree, folded. Two groups may each have a category of the same name. */
export const optionGroups = (options: readonly ProductOption[]): OptionGroup[] =>
  [...new Set(options.map((option) => option.categoryGroup))].map((group) => ({
    group,
    show: false,
    categories: optionCategories(options.filter((option) => option.categoryGroup === group)).map((category) => ({
      category: category.name,
      show: false,
      options: category.options,
    })),
  }));

/** The choice once other options are on offer: known ones stay as they are, new ones start as their record says. */
export const keptChoice = (options: readonly ProductOption[], known: readonly ProductOption[] = [], choice: Choice = []): Choice =>
  options
    .filter((option) => (known.some((other) => other.id === option.id) ? isChosen(choice, option) : option.active))
    .flatMap((option) => option.id ?? []);

export const toggled = (choice: Choice, id: string): Choice =>
  choice.includes(id) ? choice.filter((other) => other !== id) : [...choice, id];

/** Where a category takes one option only, a chosen one closes the others; it stays open itself, so that it can be taken back. */
export const isClosed = (option: ProductOption, options: readonly ProductOption[], choice: Choice, rules: OptionRules): boolean =>
  rules.disallowMultiInCategorySelect &&
  !isChosen(choice, option) &&
  options.some((other) => other.category === option.category && isChosen(choice, other));

/** Names of the categories that still need a choice before the product can be bought. */
export const missingCategories = (
  options: readonly ProductOption[],
  choice: Choice,
  rules: Pick<OptionRules, 'mandatoryCategorySelect'>,
): string[] =>
  rules.mandatoryCategorySelect
    ? optionCategories(options)
        .filter((category) => !category.options.some((option) => isChosen(choice, option)))
        .map((category) => category.name)
    : [];

/** Copies for the cart, marked as chosen. */
export const chosenOptions = (options: readonly ProductOption[], choice: Choice): ProductOption[] =>
  options.filter((option) => isChosen(choice, option)).map((option) => ({ ...option, active: true }));

import type { FormDefinition } from '../records/form';
import type { FormItem, FormItemConfiguration, FormItemType } from '../records/form-item';
import { isOn, optionsOf } from './answers';
import { propertyKey } from './objects';

/** Keeps a setting of a question. Without a value it is dropped, and the question goes by the default. */
export function setSetting(item: FormItem, key: string, value: FormItemConfiguration['value']): void {
  const setting = item.configurations.find((each) => each.key === key);
  if (!value?.length) item.configurations = item.configurations.filter((each) => each.key !== key);
  else if (setting) setting.value = value;
  else item.configurations.push({ key, value });
}

const OPTION_KEYS: Partial<Record<FormItemType, string>> = { radio_select: 'radio_options', checkbox_select: 'checkbox_options' };

/** Settings of the former kind stay, and options are the same for both kinds of choice. */
export function setType(item: FormItem, type: FormItemType | null): void {
  const options = optionsOf(item);
  item.type = type;
  const key = type && OPTION_KEYS[type];
  if (key && !optionsOf(item).length) setSetting(item, key, options);
}

/** Options as staff write them: each on a line of its own. */
export const optionsIn = (text: string): string[] =>
  text
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);

// ---- Conditions ----

/** Answers that staff can know before: a number, a switch or a list never meets a condition, and nobody foresees a picture. */
const DECIDING: readonly (FormItemType | null)[] = ['radio_select', 'input_text', 'text_area'];
const NEVER_MET: readonly (FormItemType | null)[] = ['input_number', 'range', 'toggle', 'checkbox_select'];

export type Condition = Pick<FormItem, 'conditionalItemId' | 'conditionalRequiredValue'>;

export const deciderOf = ({ conditionalItemId }: Condition, items: readonly FormItem[]): FormItem | undefined =>
  items.find(({ id }) => id === conditionalItemId);

/** When a question is asked, as a sentence. */
export function conditionText(condition: Condition, items: readonly FormItem[]): string {
  const { conditionalItemId, conditionalRequiredValue: answer } = condition;
  if (!conditionalItemId) return 'Always';
  const question = `"${deciderOf(condition, items)?.name ?? 'another question'}"`;
  if (answer === null) return `Only while ${question} is not answered`;
  return answer ? `Only after "${answer}" to ${question}` : `Only after certain words in ${question}`;
}

/** Whether the answer that decides has to be written, as it is none of a few. */
export const isWritten = (decider: FormItem): boolean => !optionsOf(decider).length;

/** What a question can depend on: each answer to those before it, the nearest one first. */
export function conditionsFor(item: FormItem, items: readonly FormItem[]): Condition[] {
  const place = items.findIndex(({ id }) => id === item.id);
  const before = items.slice(0, place < 0 ? items.length : place).filter(({ id, type }) => id && DECIDING.includes(type));
  return before.reverse().flatMap((decider) => {
    const answers = isWritten(decider) ? [''] : optionsOf(decider).map(String);
    return answers.map((answer) => ({ conditionalItemId: decider.id, conditionalRequiredValue: answer }));
  });
}

// ---- What cannot work ----

const hasOptions = (item: FormItem): boolean =>
  optionsOf(item).length > 0 || isOn(item, 'dynamic_radio_options_path') || isOn(item, 'dynamic_checkbox_options_path');

function whyUnanswerable(item: FormItem): string | null {
  if (!item.type) return 'it has no type';
  if (item.type.endsWith('_select') && !hasOptions(item)) return 'it has no options';
  const counts = isOn(item, 'incriment_up_button') || isOn(item, 'incriment_down_button');
  return item.type === 'input_number' && isOn(item, 'incriment_only') && !counts ? 'it has no buttons' : null;
}

function whyNeverAsked(item: FormItem, items: readonly FormItem[]): string | null {
  if (!item.conditionalItemId) return null;
  const decider = deciderOf(item, items);
  if (!decider) return 'the question that decides it is gone';
  const { conditionalRequiredValue: answer } = item;
  if (answer === null) return null;
  if (answer === '') return 'the words that decide it are missing';
  if (NEVER_MET.includes(decider.type)) return `the answer to "${decider.name}" is no text`;
  const options = decider.type === 'radio_select' && !isOn(decider, 'dynamic_radio_options_path') ? optionsOf(decider) : [answer];
  return options.includes(answer) ? null : `"${answer}" is no answer to "${decider.name}"`;
}

/** Why a condition will surprise customers. */
export function conditionWarning(item: FormItem, items: readonly FormItem[]): string | null {
  const neverAsked = whyNeverAsked(item, items);
  if (neverAsked) return `Nobody is asked this: ${neverAsked}.`;
  return item.required && item.conditionalItemId ? 'Whoever is not asked this cannot send the form: it must not be required.' : null;
}

/** What staff should know before customers meet the question. */
export function itemWarning(item: FormItem, items: readonly FormItem[]): string | null {
  const unanswerable = whyUnanswerable(item);
  return unanswerable ? `Nobody can answer this: ${unanswerable}.` : conditionWarning(item, items);
}

// ---- Changes that concern other parts of the form ----

type Reworded = Pick<FormDefinition, 'items' | 'object_property' | 'object_filters'> & Record<(typeof PROPERTIES)[number], string | null>;

const PROPERTIES = ['object_heading_property', 'object_subheading_property', 'object_image_property', 'object_sort_byproperty'] as const;

/** Conditions name an answer, and lists of records a property, by its words: when staff reword a question, these go along. */
export function followRewording(form: Reworded, before: FormItem, now: FormItem): void {
  const [old, options] = [optionsOf(before), optionsOf(now)];
  const reworded = (answer: string | null) => {
    const place = old.length === options.length ? old.findIndex((option) => option === answer) : -1;
    return place < 0 || options.includes(old[place]) ? answer : String(options[place]);
  };
  for (const item of form.items)
    if (item.conditionalItemId === now.id) item.conditionalRequiredValue = reworded(item.conditionalRequiredValue);

  const [key, renamed] = [before, now].map((item) => propertyKey(item, form.object_property));
  if (!key || !renamed || key === renamed) return;
  for (const property of PROPERTIES) if (form[property] === key) form[property] = renamed;
  for (const filter of form.object_filters) if (filter.object_filter_byproperty === key) filter.object_filter_byproperty = renamed;
}

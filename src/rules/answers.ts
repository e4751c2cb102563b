import { type Answer, type AnswerOption, type FormItem, type FormItemConfiguration, ITEM_KEYS } from '../records/form-item';

/** What the form counts as not answered. A list without entries is an answer. */
export const isEmptyAnswer = (value: Answer | undefined): boolean => !value;

/** Lists are joined by commas, a switch that is on reads "true". */
export const answerText = (value: Answer | undefined): string => (isEmptyAnswer(value) ? '' : String(value));

/** The address of an answer that is a picture. Customers write their answers themselves, so it may be anything else. */
export const pictureIn = ({ type, value }: Pick<FormItem, 'type' | 'value'>): string | null =>
  type === 'image' && typeof value === 'string' && /^https?:\/\//.test(value) ? value : null;

export function placeIn({ type, value }: Pick<FormItem, 'type' | 'value'>): { lat: number; lng: number } | null {
  const [lat, lng] =
    type === 'location'
      ? String(value ?? '')
          .split(',')
          .map(parseFloat)
      : [];
  return Number.isFinite(lat) && Number.isFinite(lng) ? { lat, lng } : null;
}

// ---- Settings of a question ----

/** Of several settings of a key the first counts. */
export const configValue = (item: FormItem, key: string): FormItemConfiguration['value'] =>
  item.configurations?.find((setting) => setting.key === key)?.value ?? null;

/** A switch is on whatever its text says, "false" included. */
export const isOn = (item: FormItem, key: string): boolean => Boolean(configValue(item, key));

/** The whole number that a text begins with. */
export function leadingNumber(text: unknown): number | null {
  const number = parseInt(String(text), 10);
  return Number.isNaN(number) ? null : number;
}

export const optionsOf = (item: FormItem): AnswerOption[] => {
  const options = configValue(item, item.type === 'checkbox_select' ? 'checkbox_options' : 'radio_options');
  return Array.isArray(options) ? options : [];
};

/** The ends and the steps of a slider. */
export function sliderOf(item: FormItem): { min: number; max: number; step: number } {
  const number = (key: string, otherwise: number) => {
    const typed = parseFloat(String(configValue(item, key)));
    return Number.isNaN(typed) ? otherwise : typed;
  };
  return { min: number('min', 0), max: number('max', 10), step: number('step', 1) || 1 };
}

const holdsOptions = (key: string | null): boolean => ITEM_KEYS.some(({ keyName, holds }) => keyName === key && holds === 'options');

/** What is stored of a setting that staff have typed: options are a list, everything else stays as it is. */
export function typedSetting({ key, value }: FormItemConfiguration): FormItemConfiguration {
  if (!holdsOptions(key) || Array.isArray(value)) return { key, value };
  return {
    key,
    value: value ? value.split(',').map((option) => option.trim()) : [],
  };
}

// ---- Which questions are asked ----

/**
 * Conditions compare exactly, and what staff type is a text: numbers, switches and lists never meet one. The other question counts also while
 * it is not asked itself.
 */
export const isShown = (item: FormItem, items: readonly FormItem[]): boolean =>
  !item.conditionalItemId ||
  items.some(({ id, value }) => id === item.conditionalItemId && (value ?? null) === (item.conditionalRequiredValue ?? null));

export const shownItems = (items: readonly FormItem[]): FormItem[] => items.filter((item) => isShown(item, items));

/** Whether the text that comes before the answer, if there is one, has been confirmed. */
export const isReviewed = (item: FormItem): boolean => !item.reviewToRespondMarkdown || Boolean(item.reviewedSatisfied);

// ---- The steps of a form that is shown as slides: an introduction, the questions that are asked, the summary ----

/** Where a row of the summary leads. A question that is not asked has no slide. */
export function slideOf(item: FormItem, items: readonly FormItem[]): number | null {
  const place = shownItems(items).findIndex(({ id }) => id === item.id);
  return place < 0 ? null : place + 1;
}

export const mayGoOn = (item: FormItem): boolean => !item.required || !isEmptyAnswer(item.value);

export const summaryIcon = (item: FormItem): string =>
  isEmptyAnswer(item.value) ? (item.required ? 'close-circle' : 'apps') : 'checkmark-circle';

/** Keeps a form from being sent. Questions that are not asked count too; an emptied text, "off" and 0 are answers here. */
export const lacksAnswers = (items: readonly FormItem[]): boolean =>
  items.some(({ required, value }) => required && (value ?? null) === null);

// ---- Numbers that are counted up and down by buttons ----

export type Direction = 'add' | 'subtract';

/** The number after a press, and whether the form is then saved or sent by itself. */
export function stepped(item: FormItem, direction: Direction): { value: number; then: 'save' | 'submit' | null } {
  const step = leadingNumber(configValue(item, 'incriment_amount')) ?? 1;
  const value = (Number(item.value) || 0) + (direction === 'add' ? step : -step);
  const reached = (key: string) => value >= (leadingNumber(configValue(item, key)) ?? Infinity);
  if (reached('incriment_valuereached_autosave')) return { value, then: 'save' };
  if (reached('incriment_valuereached_autosubmit')) return { value, then: 'submit' };
  if (isOn(item, 'incriment_autosave')) return { value, then: 'save' };
  return { value, then: isOn(item, 'incriment_autosubmit') ? 'submit' : null };
}

// ---- Options that are read from the database ----

/** The collection that a question takes its options from, and the field that gives them. */
export interface OptionSource {
  path: string;
  property: string;
}

const kindOf = ({ type }: FormItem): 'radio' | 'checkbox' | null =>
  type === 'radio_select' ? 'radio' : type === 'checkbox_select' ? 'checkbox' : null;

/** Null for a question without one, and for a visitor where it lies with the user. */
export function optionSource(item: FormItem, uid: string | null): OptionSource | null {
  const kind = kindOf(item);
  const path = configValue(item, `dynamic_${kind}_options_path`);
  const property = configValue(item, `dynamic_${kind}_options_id_property`);
  if (!path || !property || (!uid && String(path).includes('{uid}'))) return null;
  return { path: String(path).replace('{uid}', uid ?? ''), property: String(property) };
}

/** What the database takes as an answer: no missing field, and no list inside the list of a multiple choice. */
export function toOption(value: unknown): AnswerOption {
  if (typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean') return value;
  if (value instanceof Date) return value.toISOString();
  return Array.isArray(value) ? value.join(', ') : '';
}

/**
 * Puts the options that were read behind those that staff have typed, which go first. A draft still has the ones of its own time: only as
 * many lists as the stored question has are the staff's.
 */
export function offerOptions(item: FormItem, stored: FormItem, options: AnswerOption[]): void {
  const key = `${kindOf(stored)}_options`;
  const isTyped = (setting: FormItemConfiguration) => setting.key === key;
  const typed = item.configurations.filter(isTyped).slice(0, stored.configurations.filter(isTyped).length);
  item.configurations = [...item.configurations.filter((setting) => !isTyped(setting)), ...typed, { key, value: options }];
}

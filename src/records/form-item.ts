/** The kinds of question, in the order in which they are offered. */
export const FORM_ITEM_TYPES = [
  'input_text',
  'input_number',
  'text_area',
  'image',
  'range',
  'location',
  'radio_select',
  'checkbox_select',
  'date',
  'toggle',
] as const;
export type FormItemType = (typeof FORM_ITEM_TYPES)[number];

/** What staff read of each kind, and an example of what it is for. */
export const FORM_ITEM_KINDS: Record<FormItemType, { name: string; example: string; icon: string }> = {
  input_text: { name: 'Short text', example: 'One line', icon: 'text' },
  input_number: { name: 'Number', example: 'Typed or counted up', icon: 'calculator' },
  text_area: { name: 'Long text', example: 'Several lines', icon: 'reader' },
  image: { name: 'Picture', example: 'One of their photos', icon: 'image' },
  range: { name: 'Slider', example: 'From 1 to 10', icon: 'options' },
  location: { name: 'Place', example: 'A point on the map', icon: 'pin' },
  radio_select: { name: 'One choice', example: 'Yes or no, for example', icon: 'radio-button-on' },
  checkbox_select: { name: 'Several choices', example: 'All that apply', icon: 'checkbox' },
  date: { name: 'Date', example: 'A day, a time or both', icon: 'calendar' },
  toggle: { name: 'Switch', example: 'On or off', icon: 'switch' },
};

/** Options from the database keep the type that they have there. */
export type AnswerOption = string | number | boolean;

/** An image is its address, a place "lat,lng", a date an ISO text. */
export type Answer = AnswerOption | AnswerOption[] | null;

/** One setting of a question. Staff type its value, so switches and numbers are texts too. */
export interface FormItemConfiguration {
  key: string | null;
  value: string | AnswerOption[] | null;
}

/** One question of a form. With the form in a submission it carries the answer. */
export interface FormItem {
  /** Items from before there were ids get one when they are edited. */
  id: string | null;
  name: string | null;
  type: FormItemType | null;
  /** Markdown, like the explanation and the text to review. */
  description: string | null;
  required: boolean;
  configurations: FormItemConfiguration[];
  explanation: string | null;
  icon: null;
  /** In a stored form the answer that is there from the start: always a text. */
  value: Answer;
  /** The question is asked only while that other item has this answer. */
  conditionalItemId: string | null;
  conditionalRequiredValue: string | null;
  /** Has to be read and confirmed before the question can be answered. */
  reviewToRespondMarkdown: string | null;
  reviewedSatisfied: boolean | null;
}

export const newFormItem = (id: string | null): FormItem => ({
  id,
  name: null,
  type: null,
  description: null,
  required: false,
  configurations: [],
  explanation: null,
  icon: null,
  value: null,
  conditionalItemId: null,
  conditionalRequiredValue: null,
  reviewToRespondMarkdown: null,
  reviewedSatisfied: null,
});

/** A setting that questions of a type can have. The names are stored. */
export interface ItemKey {
  on: FormItemType;
  keyName: string;
  /** What its value means: a switch is on whatever the text says. */
  holds: 'text' | 'switch' | 'number' | 'options';
  /** What staff should know to fill it in. */
  note: string | null;
}

const keys = (on: FormItemType, holds: ItemKey['holds'], names: string, note: string | null = null): ItemKey[] =>
  names.split(' ').map((keyName) => ({ on, keyName, holds, note }));

const OPTIONS = 'write options seperated by commas';
const PATH =
  'write firestore path to collection. eg products, or users/{uid}/custom/user/ and the id of a form. ensure the user has access to the specified collection';
const PROPERTY = 'write the property you want to be applied to this value when selected';

export const ITEM_KEYS: readonly ItemKey[] = [
  ...keys('input_text', 'text', 'placeholder'),
  ...keys('input_number', 'text', 'placeholder'),
  ...keys('input_number', 'switch', 'incriment_up_button incriment_down_button'),
  ...keys('input_number', 'number', 'incriment_amount'),
  ...keys('input_number', 'switch', 'incriment_only'),
  ...keys('input_number', 'number', 'incriment_valuereached_autosave incriment_valuereached_autosubmit'),
  ...keys('input_number', 'switch', 'incriment_autosave incriment_autosubmit'),
  ...keys('text_area', 'text', 'placeholder'),
  ...keys('text_area', 'number', 'rows'),
  ...keys('text_area', 'switch', 'autoGrow'),
  ...keys('radio_select', 'options', 'radio_options', OPTIONS),
  ...keys('radio_select', 'text', 'dynamic_radio_options_path', PATH),
  ...keys('radio_select', 'text', 'dynamic_radio_options_id_property', PROPERTY),
  ...keys('radio_select', 'text', 'placeholder'),
  ...keys('checkbox_select', 'options', 'checkbox_options', OPTIONS),
  ...keys('checkbox_select', 'text', 'dynamic_checkbox_options_path', PATH),
  ...keys('checkbox_select', 'text', 'dynamic_checkbox_options_id_property', PROPERTY),
  ...keys('checkbox_select', 'text', 'placeholder'),
  ...keys('date', 'text', 'display_format picker_format min max value'),
  ...keys('range', 'number', 'min max step'),
];

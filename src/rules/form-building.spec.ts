/*
 * Checks the rules for editing the questions of a form: their settings and types, the conditions
 * they can depend on, the warnings staff get, and what follows a rewording. Questions come from
 * one small builder and are changed in place, so the tests look at the same objects afterwards.
 * Position in the list matters too, because a question can depend on those before it.
 */
import { FORM } from '../records/form';
import { type FormItem, type FormItemConfiguration, newFormItem } from '../records/form-item';
import { conditionsFor, conditionText, followRewording, itemWarning, optionsIn, setSetting, setType } from './form-building';

type Known = Partial<FormItem> & { settings?: Record<string, FormItemConfiguration['value']> };

/**
 * `known` is spread last, so a test can override the type, even with null. Without settings the
 * question is a choice that has no options yet.
 */
const question = (id: string, { settings = {}, ...known }: Known = {}): FormItem => ({
  ...newFormItem(id),
  name: `${id}?`,
  type: 'radio_select',
  configurations: Object.entries(settings).map(([key, value]) => ({ key, value })),
  ...known,
});
const yesNo = { settings: { radio_options: ['Yes', 'No'] } };
const after = (conditionalItemId: string, conditionalRequiredValue: string | null) => ({ conditionalItemId, conditionalRequiredValue });

it('keeps a setting once, none that is empty, and options for the other kind of choice', () => {
  const item = question('a', { settings: { rows: '3', autoGrow: 'yes' } });
  setSetting(item, 'rows', '5');
  // Null removes the entry altogether, while the second value for `rows` replaces the first where
  // it stands.
  setSetting(item, 'autoGrow', null);
  // Splits at line breaks alone, so the comma in "Yes, often" survives; the blank line is dropped.
  setSetting(item, 'radio_options', optionsIn(' Yes, often \n\nNo\n'));
  // The options are read before the type changes and copied to the new key, as the new kind has
  // none. The radio options stay, which is why both entries are expected.
  setType(item, 'checkbox_select');
  const options = ['Yes, often', 'No'];
  expect(item.configurations).toEqual([
    { key: 'rows', value: '5' },
    { key: 'radio_options', value: options },
    { key: 'checkbox_options', value: options },
  ]);
});

it('offers each answer to the questions before, the nearest first', () => {
  const items = [
    question('a', yesNo),
    question('b', { type: 'toggle' }),
    question('c', { type: 'text_area' }),
    question('d'),
    question('e', yesNo),
  ];
  const offered = (item: FormItem) => conditionsFor(item, items).map((condition) => conditionText(condition, items));
  const ofFirst = ['Only after "Yes" to "a?"', 'Only after "No" to "a?"'];
  // For "d" the candidates are "a" and "c", reversed: the switch "b" cannot decide, and "c" has no
  // options, so it yields one condition with empty words.
  expect(offered(items[3])).toEqual(['Only after certain words in "c?"', ...ofFirst]);
  // A question that is not in the list yet counts as standing after the last one, so even "e" is
  // on offer.
  expect(offered(question('new'))).toEqual(expect.arrayContaining(['Only after "No" to "e?"', ...ofFirst]));
  expect([conditionText(after('a', null), items), conditionText(after('gone', 'x'), items), conditionText(items[0], items)]).toEqual([
    'Only while "a?" is not answered',
    'Only after "x" to "another question"',
    'Always',
  ]);
});

it.each<[string, Known, string | null]>([
  ['a choice with options', yesNo, null],
  ['a choice without any', {}, 'Nobody can answer this: it has no options.'],
  ['options from the database', { settings: { dynamic_radio_options_path: 'products' } }, null],
  ['no type', { type: null }, 'Nobody can answer this: it has no type.'],
  [
    'a counted number without buttons',
    { type: 'input_number', settings: { incriment_only: 'yes' } },
    'Nobody can answer this: it has no buttons.',
  ],
  ['an answer that is offered', { type: 'date', ...after('a', 'Yes') }, null],
  ['one that is not', { type: 'date', ...after('a', 'Maybe') }, 'Nobody is asked this: "Maybe" is no answer to "a?".'],
  ['a switch that decides', { type: 'date', ...after('b', 'true') }, 'Nobody is asked this: the answer to "b?" is no text.'],
  ['words that are missing', { type: 'date', ...after('c', '') }, 'Nobody is asked this: the words that decide it are missing.'],
  ['a deleted question', { type: 'date', ...after('gone', 'Yes') }, 'Nobody is asked this: the question that decides it is gone.'],
  ['must be answered, though not everybody is asked', { type: 'date', required: true, ...after('a', 'Yes') }, 'Whoever is not asked this cannot send the form: it must not be required.'], // prettier-ignore
])('warns of %s', (_what, known, warning) => {
  // The question under test stands last, after a choice, a switch and a text that its condition
  // can name.
  const items = [question('a', yesNo), question('b', { type: 'toggle' }), question('c', { type: 'input_text' }), question('z', known)];
  expect(itemWarning(items[3], items)).toBe(warning);
});

it('takes conditions and properties along when a question is reworded', () => {
  const items = [question('a', yesNo), question('b', after('a', 'Yes')), question('c', after('a', 'No'))];
  const filter = {
    object_filter_id: '',
    object_filter_name: '',
    object_filter_byproperty: 'a?',
    object_filter_operator: '',
    object_filter_value: '',
  };
  const form = {
    ...FORM.blank(),
    items,
    object_property: 'replace_name' as const,
    object_heading_property: 'a?',
    object_filters: [filter],
  };
  // Has to be a deep copy: `setSetting` overwrites the value inside the existing entry, and a
  // shared entry would lose the old options.
  const before = structuredClone(items[0]);
  items[0].name = 'New name';
  setSetting(items[0], 'radio_options', ['Yes, often', 'No']);
  followRewording(form, before, items[0]);
  // Both lists have two options, so "Yes" at place 0 becomes "Yes, often". "No" is still offered
  // and stays as it is.
  expect(items.map(({ conditionalRequiredValue }) => conditionalRequiredValue)).toEqual([null, 'Yes, often', 'No']);
  // The filter is changed in place, so the object made above shows the new key.
  expect([form.object_heading_property, filter.object_filter_byproperty]).toEqual(['new_name', 'new_name']);
});

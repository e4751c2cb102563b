import { type Answer, type FormItem, type FormItemConfiguration, type FormItemType, newFormItem } from '../records/form-item';
import * as answers from './answers';
import { answerLine } from './date-answer';

const item = (
  type: FormItemType,
  known: Partial<FormItem> & { settings?: Record<string, FormItemConfiguration['value']> } = {},
): FormItem => {
  const { settings = {}, ...more } = known;
  const configurations = Object.entries(settings).map(([key, value]) => ({ key, value }));
  return { ...newFormItem('a'), type, configurations, ...more };
};

it.each<[value: Answer, text: string, next: string, sends: boolean]>([
  [null, '', 'close-circle', false],
  ['', '', 'close-circle', true],
  [0, '', 'close-circle', true],
  [false, '', 'close-circle', true],
  [true, 'true', 'checkmark-circle', true],
  [['red', 'blue'], 'red,blue', 'checkmark-circle', true],
  [[], '', 'checkmark-circle', true],
])('of a required question %j is an answer for the next button, for sending, or for neither', (value, text, icon, sends) => {
  const asked = item('input_text', { value, required: true });
  expect([answers.answerText(value), answers.summaryIcon(asked), answers.mayGoOn(asked), answers.lacksAnswers([asked])]).toEqual([
    text,
    icon,
    icon === 'checkmark-circle',
    !sends,
  ]);
});

it.each<[FormItemType, Answer, line: string, picture: boolean, place: boolean]>([
  ['image', 'https://quellon.example/a.png', 'press to view enlarged', true, false],
  ['image', 'javascript:alert("https://")', 'press to view enlarged', false, false],
  ['image', null, 'image not provided', false, false],
  ['location', '-37.77,144.96', '-37.77,144.96', false, true],
  ['location', 'over there', 'over there', false, false],
  ['checkbox_select', [], '', false, false],
  ['input_number', 0, 'not provided', false, false],
  ['date', '2027-01-15T03:11', 'Fri 15 Jan 2027, 3:11 AM', false, false],
  ['date', 'soon', 'soon', false, false],
])('a sent form says of the %s %j "%s"', (type, value, line, picture, place) => {
  const answer = item(type, { value });
  expect([answerLine(answer), answers.pictureIn(answer) !== null, answers.placeIn(answer) !== null]).toEqual([line, picture, place]);
});

describe('conditions', () => {
  it.each<[value: Answer, required: string | null, shown: boolean]>([
    ['yes', 'yes', true],
    ['Yes', 'yes', false],
    [5, '5', false],
    [true, 'true', false],
    [['yes'], 'yes', false],
    [null, null, true],
    ['', null, false],
  ])('the answer %j to the other question meets %j: %s', (value, conditionalRequiredValue, shown) => {
    const items = [item('input_text', { id: 'b', value }), item('date', { conditionalItemId: 'b', conditionalRequiredValue })];
    expect(answers.isShown(items[1], items)).toBe(shown);
  });

  it('count the answer of a question that is hidden itself, and move the slides up', () => {
    const chain = ['a', 'b', 'c', 'd'].map((id, index, ids) =>
      item('input_text', { id, value: 'yes', ...(index && { conditionalItemId: ids[index - 1], conditionalRequiredValue: 'yes' }) }),
    );
    chain[0].value = 'no';
    chain[3].conditionalItemId = 'gone';
    expect(answers.shownItems(chain).map(({ id }) => id)).toEqual(['a', 'c']);
    expect(chain.map((each) => answers.slideOf(each, chain))).toEqual([1, null, 2, null]);
  });
});

it.each<[value: Answer, direction: answers.Direction, settings: Record<string, string>, after: [number, string | null]]>([
  [null, 'add', {}, [1, null]],
  [null, 'subtract', { incriment_amount: '5 kg' }, [-5, null]],
  ['5', 'add', {}, [6, null]],
  [5, 'add', { incriment_valuereached_autosave: '10', incriment_valuereached_autosubmit: '6', incriment_autosave: 'x' }, [6, 'submit']],
  [9, 'add', { incriment_valuereached_autosave: '10', incriment_valuereached_autosubmit: '5' }, [10, 'save']],
  [0, 'add', { incriment_valuereached_autosave: 'often', incriment_autosubmit: 'false' }, [1, 'submit']],
  [1, 'subtract', { incriment_autosubmit: 'x', incriment_autosave: 'x' }, [0, 'save']],
])('a press changes %j by %s with %j', (value, direction, settings, [after, then]) => {
  expect(answers.stepped(item('input_number', { value, settings }), direction)).toEqual({ value: after, then });
});

it.each([
  ['radio_options', ' a, b ,,c', ['a', 'b', '', 'c']],
  ['checkbox_options', ['a, b'], ['a, b']],
  ['checkbox_options', null, []],
  ['placeholder', ' a, b', ' a, b'],
  [null, 'a', 'a'],
])('of %j typed as %j is stored as %j', (key, typed, value) => {
  expect(answers.typedSetting({ key, value: typed })).toEqual({ key, value });
});

describe('options from the database', () => {
  const path = { dynamic_radio_options_path: 'users/{uid}/custom/user/f', dynamic_radio_options_id_property: 'name' };

  it('are asked for only where it is known whose they are, and with a field to take', () => {
    const source = (settings: Record<string, string>, uid: string | null) => answers.optionSource(item('radio_select', { settings }), uid);
    expect(source(path, 'anna')).toEqual({ path: 'users/anna/custom/user/f', property: 'name' });
    expect([source(path, null), source({ ...path, dynamic_radio_options_id_property: '' }, 'anna'), source({}, 'anna')]).toEqual([
      null,
      null,
      null,
    ]);
    expect(['a', 3, undefined, ['a', 'b'], { a: 1 }].map(answers.toOption)).toEqual(['a', 3, '', 'a, b', '']);
  });

  it('give way to typed ones, and replace those that a draft was saved with', () => {
    const offered = (settings: Record<string, FormItemConfiguration['value']>) => {
      const stored = item('radio_select', { settings });
      const draft = structuredClone(stored);
      for (const options of [['old'], ['new']]) answers.offerOptions(draft, stored, options);
      return answers.optionsOf(draft);
    };
    expect([offered(path), offered({ ...path, radio_options: ['typed'] })]).toEqual([['new'], ['typed']]);
  });
});

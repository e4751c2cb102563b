/*
 * Writes the demo's forms, the settings they share and the records that two of them keep. Each
 * question is built by ask from a few small helpers, and the forms stay plain data in FORMS until
 * seedForms stores them. It writes the settings first, then the collections that the forms name,
 * then the forms, and last the personal bests and the notices. Those records lie under paths that
 * end in the key of their form, and their fields are named after the ids of its questions, so a
 * renamed form or question has to be renamed in the records too.
 */
import { blankStatus } from '../../src/records/checkout-settings';
import { FORM, FORM_SETTINGS, type FormDefinition, type FormSettings } from '../../src/records/form';
import { FORM_COLLECTION } from '../../src/records/form-collection';
import { type FormItem, type FormItemConfiguration, type FormItemType, newFormItem } from '../../src/records/form-item';
import { DAY } from '../../src/rules/duration';
import { add, type Seed } from './seed';

/**
 * What a caller may say about a question: fields of the stored item, and settings as a plain
 * object in place of the list of key and value pairs that the item holds. ask converts one into
 * the other, so settings itself does not end up on the item.
 */
type Question = Partial<FormItem> & { settings?: Record<string, FormItemConfiguration['value']> };

/**
 * Starts from newFormItem, turns settings into configurations and spreads the rest last, so that a
 * field given by the caller wins. { min: '1', max: '10' } becomes a list of two pairs, min with
 * '1' and max with '10', in the order written. Without settings the list is empty. A caller who
 * passed configurations directly would replace the converted list.
 */
const ask = (id: string, type: FormItemType, name: string, { settings = {}, ...more }: Question = {}): FormItem => ({
  ...newFormItem(id),
  type,
  name,
  configurations: Object.entries(settings).map(([key, value]) => ({ key, value })),
  ...more,
});

/**
 * The helpers return part of a question, either spread into the last argument of ask or passed as
 * it is. That spread is shallow: oneOf, severalOf and hint each bring a settings object of their
 * own, so of two in one question the later would replace the earlier. after brings no settings and
 * combines with them, as in the question injured, which has a hint and a condition.
 */
const oneOf = (...options: string[]): Question => ({ settings: { radio_options: options } });
/**
 * The settings key goes with the type of the question: checkbox_options with checkbox_select,
 * radio_options with radio_select. ask does not compare the two, so choose them together.
 */
const severalOf = (...options: string[]): Question => ({ settings: { checkbox_options: options } });
/**
 * A question that wanted a placeholder and a number of rows would have to write both into one
 * settings object instead of spreading this.
 */
const hint = (placeholder: string): Question => ({ settings: { placeholder } });
/** Asked only after this answer to another question. */
const after = (conditionalItemId: string, conditionalRequiredValue: string): Question => ({ conditionalItemId, conditionalRequiredValue });

/**
 * Feeds the options of two forms and the filters of the notice board, so that a filter compares
 * with the same spelling that the form offers. NOTICES spells the names out again and has to
 * follow a change here.
 */
const STUDIOS = ['Brunswick', 'Richmond'];

/**
 * Keyed by form id, which the log repeats in its own routes and the menu in its links. collection
 * has to be one of the keys that seedForms gives to FORM_COLLECTION: new, training or studio. A
 * condition names the id of another question in the same form and one of its options, letter for
 * letter: due waits for baby to be answered with Pregnant. On the notice board each studio yields
 * one filter: Richmond becomes the id richmond, the label Only Richmond and the test studio ==
 * Richmond.
 */
const FORMS: Record<string, Partial<FormDefinition>> = {
  health: {
    name: 'Health questionnaire',
    description:
      'Seven questions before your first class, five minutes at most. Only your coaches read the answers, and you can change them whenever something changes.',
    collection: 'new',
    icon: 'medkit',
    displaySlides: true,
    startColor: 'primary',
    nextColor: 'primary',
    submitColor: 'primary',
    submitCta: 'Send to my coach',
    items: [
      ask('active', 'radio_select', 'How much do you move at the moment?', {
        ...oneOf('Hardly at all', 'Walks and stairs', 'Sport once a week', 'Sport several times a week'),
        required: true,
      }),
      ask('injury', 'radio_select', 'Have you been injured in the last twelve months?', {
        ...oneOf('No', 'Yes'),
        description: 'Operations count too.',
        required: true,
      }),
      ask('injured', 'text_area', 'What happened, and what still hurts?', {
        ...hint('For example: left ankle, twisted in May. Hurts on stairs.'),
        ...after('injury', 'Yes'),
      }),
      ask('doctor', 'radio_select', 'Has a doctor told you to be careful with sport?', {
        ...oneOf('No', 'Yes'),
        explanation: `This is about your heart, your blood pressure, fainting, diabetes, epilepsy and anything else that your coach should know in an emergency.

If you are not sure, choose **Yes** and write down what you know.`,
        required: true,
      }),
      ask('advice', 'text_area', 'What did the doctor say?', { ...hint('In your own words'), ...after('doctor', 'Yes') }),
      ask('letter', 'image', 'Do you have a letter? Add a picture of it.', after('doctor', 'Yes')),
      ask('baby', 'radio_select', 'Are you pregnant, or have you had a baby in the last six months?', {
        ...oneOf('No', 'Pregnant', 'A baby in the last six months'),
        required: true,
      }),
      ask('due', 'input_text', 'When is the baby due?', { ...hint('Month and year'), ...after('baby', 'Pregnant') }),
      ask('goals', 'checkbox_select', 'What would you like to get better at?', {
        ...severalOf('Strength', 'Stamina', 'Mobility', 'A strong back', 'Sleeping well', 'Something I will tell you in person'),
        description: 'Choose as many as you like.',
      }),
      ask('sleep', 'range', 'How well have you slept this week?', { settings: { min: '1', max: '10', step: '1' } }),
      ask('rules', 'toggle', 'I know when to stop', {
        required: true,
        reviewToRespondMarkdown: `**Stop and call your coach** when you feel

- pain in your chest, your jaw or your left arm
- dizziness that does not go away when you sit down
- a sharp pain in a joint

Nobody has to finish a round. The weights will still be here tomorrow.`,
      }),
    ],
  },
  broken: {
    name: 'Something is broken',
    description: 'Tell us what and where. We look at it the same day.',
    collection: 'studio',
    icon: 'build',
    submissionRoute: 'none',
    items: [
      ask('where', 'radio_select', 'Which studio?', { ...oneOf(...STUDIOS), required: true }),
      ask('what', 'input_text', 'What is it?', { ...hint('Rower number two'), required: true }),
      ask('more', 'text_area', 'What does it do, or not do any more?', { settings: { rows: '3', autoGrow: 'yes' } }),
      ask('picture', 'image', 'A picture helps'),
    ],
  },
  log: {
    name: 'Training log',
    description: 'One entry for each training. In four weeks you will see what has become easier.',
    collection: 'training',
    icon: 'fitness',
    noReview: true,
    type: 'submittable',
    saveCta: 'Finish later',
    submissionRoute: '/myforms/form/log',
    saveRoute: '/myforms/form/log',
    submitCta: 'Keep it',
    items: [
      ask('day', 'date', 'When?'),
      ask('kind', 'radio_select', 'What did you do?', { ...oneOf('Strength', 'Yoga', 'Core and mobility', 'Running', 'Something else'), required: true }), // prettier-ignore
      ask('else', 'input_text', 'What was it?', { ...hint('Swimming, climbing, moving house'), ...after('kind', 'Something else') }),
      ask('minutes', 'input_number', 'How many minutes?', {
        settings: { incriment_down_button: 'yes', incriment_up_button: 'yes', incriment_amount: '5' },
        required: true,
      }),
      ask('effort', 'range', 'How hard was it?', { settings: { min: '1', max: '10' }, description: '1 is a walk, 10 is the last round.' }),
      ask('note', 'text_area', 'What do you want to remember?', hint('Push-ups: 8, 8, 6. The last two were on the chair.')),
    ],
  },
  bests: {
    name: 'My personal bests',
    description: 'Your best lifts and times. Your coach sees them too.',
    collection: 'training',
    icon: 'trophy',
    object: true,
    object_type: 'staff_user',
    object_property: 'replace_name',
    object_name: 'personal best',
    object_heading_property: 'exercise',
    object_subheading_property: 'reached',
    object_date_format_display: 'd MMMM yyyy',
    object_sort_byproperty: 'reached',
    object_sort_direction: 'desc',
    object_noneicon: 'trophy',
    object_nonemessage: 'Your first one is easy: write down what you can do today.',
    object_filters: [
      {
        object_filter_id: 'heavy',
        object_filter_name: '50 kg and more',
        object_filter_byproperty: 'kilograms',
        object_filter_operator: '>=',
        object_filter_value: '50',
      },
    ],
    items: [
      ask('exercise', 'input_text', 'Exercise', { ...hint('Deadlift'), required: true }),
      ask('kilograms', 'input_number', 'Kilograms', hint('60')),
      ask('times', 'input_number', 'Times', hint('5')),
      ask('reached', 'date', 'Reached', { required: true }),
      ask('story', 'text_area', 'Story', hint('Who was there? Was there cake?')),
    ],
  },
  notices: {
    name: 'Notice board',
    description: 'What is new in the studios.',
    collection: 'studio',
    icon: 'megaphone',
    object: true,
    object_type: 'staff_display',
    object_property: 'replace_name',
    object_name: 'notice',
    object_limit: 50,
    object_heading_property: 'title',
    object_subheading_property: 'text',
    object_sort_byproperty: 'date',
    object_sort_direction: 'desc',
    object_noneicon: 'megaphone',
    object_nonemessage: 'Nothing new. Everything is where it was.',
    object_filters: STUDIOS.map((studio) => ({
      object_filter_id: studio.toLowerCase(),
      object_filter_name: `Only ${studio}`,
      object_filter_byproperty: 'studio',
      object_filter_operator: '==',
      object_filter_value: studio,
    })),
    items: [
      ask('title', 'input_text', 'Title', { required: true }),
      ask('text', 'text_area', 'Text', { settings: { rows: '5' }, required: true }),
      ask('studio', 'radio_select', 'Studio', oneOf(...STUDIOS, 'Both')),
      ask('date', 'date', 'Date', { required: true }),
    ],
  },
};

/**
 * Listed from arrival to answer. Each state starts from its own blankStatus() and overrides name
 * and description; answered alone also sets notify and a message.
 */
const STEPS: FormSettings['formStatus'] = [
  { ...blankStatus(), name: 'received', description: 'Nobody has looked at it yet.' },
  { ...blankStatus(), name: 'in review', description: 'A coach is reading it, or has asked something back.' },
  { ...blankStatus(), name: 'answered', description: 'The customer knows what comes next.', notify: true, notificationMessage: 'We have answered you.' }, // prettier-ignore
];

/**
 * The order within a row is the one in which seedForms takes it apart. null means that no weight
 * was used. Of these rows the deadlift with 60 meets the form's filter for 50 kg and more, and the
 * goblet squat with 16 does not.
 */
const BESTS: [exercise: string, kilograms: number | null, times: number, daysAgo: number, story: string][] = [
  ['Deadlift', 60, 5, 8, 'Liam counted. I think he skipped a number to be kind.'],
  ['Push-ups', null, 11, 15, 'On the floor, in one go.'],
  ['Goblet squat', 16, 12, 29, 'With the kettlebell that I carried home from the shop.'],
];

/**
 * The studio has to be an option of the board's own question: a name from STUDIOS, or Both. Ages
 * are in days, so the board looks recent whenever the demo is filled.
 */
const NOTICES: [title: string, text: string, studio: string, daysAgo: number][] = [
  ['New bikes by the window', 'Six of them, with belts in place of chains. You can hear the music again.', 'Brunswick', 1],
  ['Lost: one blue bottle', 'It says "Not your coffee". Its owner may pick it up at the desk and explain.', 'Richmond', 3],
  [
    'The creek run moves to seven',
    'At six it is still too warm. We meet in front of the studio, as always with a dog or two.',
    'Brunswick',
    5,
  ],
  ['Towels', 'Please take one to every class, even if you never sweat. We have been told that nobody does.', 'Both', 12],
];

/** A questionnaire with conditions, a log and records that customers keep, and a notice board. */
export const seedForms: Seed = async ({ own, clock }) => {
  // Takes whole days in milliseconds off the clock of the context: 8 gives the moment eight times
  // 24 hours before now.
  const daysAgo = (days: number) => new Date(clock.now().getTime() - days * DAY);
  // satisfies has the compiler check the object against FormSettings. Saving is allowed here, and
  // the log has a label and a route for it.
  await own.replace(FORM_SETTINGS.path, { formStatus: STEPS, allowSave: true } satisfies FormSettings);
  // Stored ahead of the forms, so that no form names a collection that is still to come.
  await add(own, FORM_COLLECTION, {
    new: { name: 'New here?', description: 'What we should know before your first class.', icon: 'hand' },
    training: { name: 'Your training', description: 'Write it down, and see how far you have come.', icon: 'fitness' },
    studio: { name: 'In the studios', description: 'News, and what needs repairing.', icon: 'business' },
  });
  // Awaited before the records below, so that the forms describing their fields are there first.
  await add(own, FORM, FORMS);

  // The ids are positions in the lists. When seedDemo runs again after a start that was cut short,
  // the same records are written over instead of being added twice.
  await own.batch((batch) => {
    // The first row lands at users/demo-customer/custom/staff/bests/0, with 60 kilograms and a
    // date 8 days back. The path runs through one customer, in keeping with the form's object_type
    // staff_user.
    BESTS.forEach(([exercise, kilograms, times, days, story], index) =>
      batch.replace(`users/demo-customer/custom/staff/bests/${index}`, { exercise, kilograms, times, reached: daysAgo(days), story }),
    );
    // These lie outside the path of a user, as the board is for everybody: the first is
    // custom/display/notices/0, dated one day back.
    NOTICES.forEach(([title, text, studio, days], index) =>
      batch.replace(`custom/display/notices/${index}`, { title, text, studio, date: daysAgo(days) }),
    );
  });
};

/*
 * Runs the form editor against a test database and reads back what was stored. The scenes cover
 * new forms of each type, copies, questions changed in their modal and a form changed by two
 * people. Answers of modals are prepared in world.answers before the step that opens them.
 */
import { TestBed } from '@angular/core/testing';

import { FORM, type FormDefinition } from '../../../records/form';
import { FORM_COLLECTION } from '../../../records/form-collection';
import { type FormItem, newFormItem } from '../../../records/form-item';
import { USER_GROUP } from '../../../records/user-group';
import { Unsaved } from '../../services/unsaved/unsaved.service';
import { type Options, settled, showPage } from '../../testing';
import { FormManagerCrudPageModule } from './form-manager-crud.module';
import { FormManagerCrudPage } from './form-manager-crud.page';

const choice = (id: string, options: string[]): FormItem => ({
  ...newFormItem(id),
  name: `${id}?`,
  type: 'radio_select',
  configurations: [{ key: 'radio_options', value: options }],
});
/**
 * Asked only after "Yes" to the question with the id 'hurt', so the two together make up a form
 * with a working condition.
 */
const hurt = (): FormItem => ({
  ...newFormItem('where'),
  name: 'Where?',
  type: 'text_area',
  conditionalItemId: 'hurt',
  conditionalRequiredValue: 'Yes',
});
const health = { ...FORM.blank(), name: 'Health', items: [choice('hurt', ['Yes', 'No']), hurt()] };

/**
 * The fid 'add' opens a blank form and 'health' the stored one, whose fields the last argument can
 * override. Names are looked up in the database and not on the page, so the expectations see what
 * was really saved.
 */
const open = async (fid: string, options: Options = {}, form: Partial<FormDefinition> = {}) => {
  const stored = { [`${FORM.path}/health`]: { ...health, ...form } };
  const scene = await showPage(FormManagerCrudPageModule, FormManagerCrudPage, { fid }, stored, { roles: ['staff'], ...options });
  const forms = () => scene.database.readList<FormDefinition>(FORM.path);
  return { ...scene, forms, named: (name: string) => forms().find((each) => each.name === name) };
};

test('a new form takes its new collection and the new group of its submitters with it', async () => {
  const { page, database, world, named, said, went } = await open('add', { query: { type: 'submittable' } });
  // Adding is not allowed yet because the form has no name.
  expect([page.editor.title, page.editor.allowed]).toEqual(['Add Submittable Form', false]);
  page.editor.record.name = 'Consent';
  page.collections.newName = 'New here?';
  page.submitters.newName = 'Checked';
  world.answers['FormItemManagerPage'] = { role: 'add', data: hurt() };
  await page.items.add();
  await page.editor.add();

  const [collection] = await database.readList(FORM_COLLECTION.path);
  const [group] = await database.readList(USER_GROUP.path);
  expect(group).toMatchObject({ name: 'Checked', description: 'Group to manage users who complete a particular form. (Consent)' });
  expect(named('Consent')).toMatchObject({
    noReview: false,
    object: false,
    collection: collection.id,
    addToGroupOnComplete: group.id,
    submissionRoute: null,
    items: [{ name: 'Where?' }],
  });
  expect([said, went]).toEqual([['Add form?'], ['/form-manager']]);
  // The first modal was the one for the question. The link is offered before the group is
  // configured, in the order of the editor's after step.
  expect(world.opened.map(({ page: modal }) => modal).slice(1)).toEqual([
    'StaffControlsAutoAddMenuPage',
    'StaffControlsUserGroupConfigurePage',
  ]);
});

test('a new tool leads its users to their own records of it', async () => {
  const tool = await open('add', { query: { type: 'tool' } });
  tool.page.editor.record.name = 'Diary';
  // The expected route contains the id of the form, which is known only from what keep() returns.
  const id = await tool.page.editor.keep();
  await tool.page.editor.save();
  const own = `/myforms/form/${id}`;
  expect(tool.named('Diary')).toMatchObject({ noReview: true, submissionRoute: own, saveRoute: own });
});

test('the copy of a tool leads to its own records', async () => {
  // Only the route that names the form's own id has to change in the copy; '/home' is no such
  // route and stays.
  const { page, named } = await open('health', {}, { noReview: true, submissionRoute: '/myforms/form/health', saveRoute: '/home' });
  page.editor.record.name = 'Log';
  await page.editor.duplicate();
  const copy = named('Log - Copy');
  expect(copy).toMatchObject({ submissionRoute: `/myforms/form/${copy?.id}`, saveRoute: '/home', items: health.items });
  // The new name went into the copy alone, so the stored original is still called "Health".
  expect(named('Health')).toBeDefined();
});

test('an object form of staff has what its records need', async () => {
  const { page, named } = await open('add', { query: { type: 'object' } });
  expect(page.editor.title).toBe('Add Object Form');
  // No heading property is given, so the editor takes the key of the first question. In the mode
  // 'replace_name' this is "no._of pages", in lower case and with the first space replaced.
  Object.assign(page.editor.record, { name: 'Books', items: [{ ...newFormItem('a'), name: 'No. of pages' }] });
  await page.editor.add();
  expect(named('Books')).toMatchObject({
    object: true,
    object_property: 'replace_name',
    object_heading_property: 'no._of pages',
    saveRoute: null,
  });
});

test('a question that is changed stays so when the arrow closes its modal, and conditions follow its answers', async () => {
  const { page, text, world, named, said } = await open('health');
  expect(text()).toContain('Only after "Yes" to "hurt?"');
  // Acts as a user who changes the question in the modal and leaves by the arrow: the passed item
  // is edited and nothing is returned.
  const reword = () => {
    const { form } = world.opened.at(-1)?.inputs as { form: FormItem };
    form.configurations = [{ key: 'radio_options', value: ['Yes, a little', 'No'] }];
  };
  // A getter delays the edit until the answer is asked for; by then the modal is recorded as the
  // last one opened, and its inputs can be reached.
  Object.defineProperty(world.answers, 'FormItemManagerPage', { get: reword });
  await page.items.edit(0);
  expect(text()).toContain('Only after "Yes, a little" to "hurt?"');
  expect(await TestBed.inject(Unsaved).mayLeave()).toBe(true);
  // The warning shows that the edit counts as unsaved although the modal gave no answer.
  expect(said.at(-1)).toContain('not saved');
  await page.editor.save();
  expect(named('Health')?.items[1].conditionalRequiredValue).toBe('Yes, a little');
});

test('two people can work on the questions of one form', async () => {
  const { page, database, named } = await open('health');
  page.editor.record.items[0].name = 'Any pain?';
  // Someone else adds a question while a name is changed here. Saving must keep both: "Any pain?"
  // from the page and "sleep?" from the database.
  await database.update(`${FORM.path}/health`, { items: [...health.items, choice('sleep', ['Well', 'Badly'])] });
  await settled();
  await page.editor.save();
  expect(named('Health')?.items.map(({ name }) => name)).toEqual(['Any pain?', 'Where?', 'sleep?']);
});

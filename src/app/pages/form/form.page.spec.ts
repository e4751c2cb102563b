import { TestBed } from '@angular/core/testing';

import type { CustomObject } from '../../../records/custom-object';
import { FORM, FORM_SETTINGS, type FormDefinition } from '../../../records/form';
import { type FormItem, newFormItem } from '../../../records/form-item';
import { customerFormsPath, FORM_SUBMISSIONS, type FormSubmission } from '../../../records/form-submission';
import { OWN_SOURCE } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { FormOutbox } from '../../services/form/form-outbox.service';
import { Unsaved } from '../../services/unsaved/unsaved.service';
import { type Options, settled, showPage } from '../../testing';
import { FormPageModule } from './form.module';
import { FormPage } from './form.page';

const ask = (id: string, more: Partial<FormItem> = {}): FormItem => ({ ...newFormItem(id), name: id, type: 'input_text', ...more });
const ITEMS = [ask('injury', { required: true }), ask('where', { conditionalItemId: 'injury', conditionalRequiredValue: 'yes' })];
const PATH = `${FORM.path}/health`;

const show = (form: Partial<FormDefinition> = {}, options: Options = {}, params = {}) =>
  showPage(
    FormPageModule,
    FormPage,
    { fid: 'health', ...params },
    { [PATH]: { name: 'Health', items: ITEMS, ...form }, [FORM_SETTINGS.path]: { allowSave: true } },
    options,
  );
const answers = ({ formSubmission }: FormPage) => formSubmission?.form.items.map(({ value }) => value);
const answer = (page: FormPage, ...values: string[]) =>
  values.forEach((value, place) => (page.formSubmission!.form.items[place].value = value));

beforeEach(() => localStorage.clear());

test('asks what an answer leads to, and is new once it was sent', async () => {
  const { page, element, text, database, went, said } = await show({ submissionRoute: 'none' });
  const [submit] = [...element.querySelectorAll<HTMLIonButtonElement>('.acts ion-button')];
  expect([text(), submit.disabled]).toEqual([expect.not.stringContaining('where'), true]);
  const field = element.querySelector('ion-input')!;
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'yes' } }));
  expect([text(), submit.disabled]).toEqual([expect.stringContaining('where'), false]);
  submit.click();
  submit.click();
  await settled();
  expect(database.readList<FormSubmission>(FORM_SUBMISSIONS)).toMatchObject([{ uid: 'anna', form: { items: [{ value: 'yes' }, {}] } }]);
  expect([answers(page), went, said]).toEqual([[null, null], [], ['Thankyou for your submission.']]);
});

test('an answer of 0 stays in its field', async () => {
  const { element } = await show({ items: [ask('cigarettes', { type: 'input_number' })] });
  const field = element.querySelector('ion-input')!;
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '0' } }));
  field.dispatchEvent(new CustomEvent('ionBlur'));
  expect(field.value).toBe('0');
});

test('a form is kept once, and the customer hears of it', async () => {
  const { element, fixture, database, said } = await show();
  const star = () => element.querySelector<HTMLElement>('app-save-star ion-button');
  star()!.click();
  await settled();
  fixture.detectChanges();
  expect(database.readList('users/anna/savedItems')).toMatchObject([{ type: 'form', name: 'Health' }]);
  expect([star(), said]).toEqual([null, ['Saved']]);
});

test('what was typed waits for its user, and for a form that staff have changed meanwhile', async () => {
  const { page, fixture, database, world } = await show();
  world.passwords.set('anna@quellon.test', '');
  answer(page, 'yes', 'knee');
  fixture.destroy(); // the page was left
  const items = [{ ...ITEMS[0], name: 'Any injury?' }, ask('new'), { ...ITEMS[1], type: 'text_area' as const }];
  await database.replace(PATH, { name: 'Health', items });

  const again = TestBed.createComponent(FormPage);
  await settled();
  expect(answers(again.componentInstance)).toEqual(['yes', null, 'knee']);
  const signIn = TestBed.inject(SignInService);
  await signIn.signOut();
  await settled();
  expect([answers(again.componentInstance), localStorage.length]).toEqual([[null, null, null], 0]);
  answer(again.componentInstance, 'no');
  await signIn.signUp('ben@quellon.test', 'secret');
  await settled();
  expect(answers(again.componentInstance)).toEqual(['no', null, null]); // a visitor goes on under his new name
  again.destroy();
  await signIn.signIn('anna@quellon.test', '');
  const last = TestBed.createComponent(FormPage);
  await settled();
  expect(answers(last.componentInstance)).toEqual(['yes', null, 'knee']);
});

test.each<[who: string, form: Partial<FormDefinition>, options: Options, params: object]>([
  ['staff have begun for one customer', {}, { roles: ['staff'] }, {}],
  ['was changed in a stored record', { object: true, object_type: 'staff_user', object_property: 'name' }, {}, { oid: 'left' }],
])('what %s outlasts a reload alone', async (_who, form, options, params) => {
  const { page, fixture, said, database } = await show(form, options, params);
  await database.replace('users/anna/custom/staff/health/left', {});
  await settled();
  answer(page, 'yes');
  await TestBed.inject(Unsaved).mayLeave();
  expect(said.at(-1)).toContain('not saved');
  dispatchEvent(new Event('pagehide'));
  const next = async () => {
    const { componentInstance } = TestBed.createComponent(FormPage);
    await settled();
    return componentInstance;
  };
  const reloaded = await next();
  expect([answers(reloaded), reloaded.resumed]).toEqual([['yes', null], true]);
  reloaded.startAgain();
  await settled();
  expect([answers(reloaded), reloaded.resumed]).toEqual([[null, null], false]);
  dispatchEvent(new Event('pagehide'));
  fixture.destroy(); // by the back arrow
  expect(answers(await next())).toEqual([null, null]);
});

test('a submission that had not arrived when the app ended is sent at the next start, once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { page, database } = await show();
  const source = TestBed.inject(OWN_SOURCE);
  const commit = vi.spyOn(source, 'commit').mockReturnValue(new Promise(() => {})); // no connection
  answer(page, 'yes');
  const sending = page.submitForm(page.formSubmission!);
  await vi.waitFor(() => expect(commit).toHaveBeenCalled());
  vi.advanceTimersByTime(10_000);
  await sending;
  commit.mockRestore();
  vi.useRealTimers();
  const sent = () => database.readList<FormSubmission>(customerFormsPath('anna'));
  expect([answers(page), sent()]).toEqual([[null, null], []]);

  const next = () => TestBed.runInInjectionContext(() => new FormOutbox());
  const late = next();
  await next().deliver('ben');
  await next().deliver('anna');
  const [{ id, submissionTime }] = sent();
  expect(database.read(`${FORM_SUBMISSIONS}/${id}`)).toMatchObject({ submissionTime, form: { items: [{ value: 'yes' }, {}] } });
  await database.remove(`${FORM_SUBMISSIONS}/${id}`); // staff are done with it
  await late.deliver('anna');
  expect([sent().length, database.readList(FORM_SUBMISSIONS)]).toEqual([1, []]);
});

test('a record follows others but for what is typed here, and is left once it is stored', async () => {
  vi.stubGlobal('GestureEvent', {}); // as in Safari, which opens a website only at a tap, not once something is stored
  const saveRoute = 'https://quellon.test/diary';
  const stored = { object: true, object_type: 'staff_user', object_property: 'name', saveRoute } as const;
  const { page, database, went, said } = await show(stored, {}, { oid: 'left' });
  const path = 'users/anna/custom/staff/health/left';
  await database.replace(path, { injury: 'ankle', where: 'stairs' });
  await settled();
  answer(page, 'left ankle');
  await database.replace(path, { injury: 'foot', where: 'creek' });
  await settled();
  expect(answers(page)).toEqual(['left ankle', 'creek']);
  await page.saveObject(page.formSubmission!);
  expect([database.read<CustomObject>(path), went, said]).toEqual([
    { injury: 'left ankle', where: 'creek', id: 'left' },
    ['/objects/health'],
    [saveRoute],
  ]);
  vi.unstubAllGlobals();
});

test('customers read a record that staff keep, and find nothing to change', async () => {
  const items = [ask('court'), ask('places', { type: 'input_number' }), ask('lights', { type: 'toggle' })];
  const notice = { items, object: true, object_type: 'staff_display', object_property: 'id' } as const;
  const { text, element, database } = await show(notice, {}, { oid: 'x' });
  await database.replace('custom/display/health/x', { court: 'north', places: 0, lights: false });
  await settled();
  expect(text()).toMatch(/court ?north ?places ?0 ?lights ?false/);
  expect(element.querySelector('ion-input, .acts')).toBeNull();
});

test('a form whose records could not be stored says so in place of its questions', async () => {
  const { text } = await show({ object: true, object_type: 'user' }, {}, { oid: 'add' });
  expect(text()).toMatch(/Health ?None ?This form is not set up\.$/);
});

import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { newFormItem } from '../../../records/form-item';
import { blankUser, userPath } from '../../../records/user';
import { newLine } from '../../../rules/cart';
import { orderedCopy } from '../../../rules/price';
import { PRODUCT } from '../../../records/product';
import { newHomepageRule, THEME } from '../../../records/theme';
import { AuthService } from '../../services/auth/auth.service';
import { SignupNames } from '../../services/auth/signup-names.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { SubmissionStore } from '../../services/form/submission-store.service';
import { TypedAnswersService } from '../../services/form/typed-answers.service';
import { LocationService } from '../../services/location/location.service';
import { OrderService } from '../../services/order/order.service';
import { Options, settled, showPage, Stored } from '../../testing';
import { SigninPage } from './signin.page';
import { SigninPageModule } from './signin.module';

/** 11 and 33 km east of the meridian. */
const PLACES = {
  'location/location/locations/carlton': { name: 'Carlton', lat: 0, lng: 0.1 },
  'location/location/locations/fitzroy': { name: 'Fitzroy', lat: 0, lng: 0.3 },
};
const BOTTLE = newLine(orderedCopy({ ...PRODUCT.blank(), id: 'bottle', title: 'steel bottle', basePrice: 28 }, []), 1);

async function open(stored: Stored = {}, options: Options = {}) {
  const scene = await showPage(SigninPageModule, SigninPage, {}, stored, { user: null, ...options });
  const auth = TestBed.inject(AuthService);
  const { page, database, world } = scene;
  world.passwords.set('ben@quellon.test', 'secret1');
  /** Signs up, and writes the account's record as the server does; `null` for a server that never does. */
  const signUp = async (uid: string, record: object | null = {}) => {
    Object.assign(page, {
      email: `${uid}@quellon.test`,
      password: 'secret1',
      confirmPassword: 'secret1',
      firstName: ' Mia ',
      lastName: 'van  Dyk',
    });
    const done = page.signup();
    await settled();
    if (record) await database.replace(userPath(uid), { ...blankUser(uid, `${uid}@quellon.test`, new Date(0)), ...record });
    await settled();
    return done;
  };
  return { ...scene, auth, signUp };
}

// The clock goes on by itself: on a busy machine a sign-up may wait a moment for something.
const toFake = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] as const;
beforeEach(() => vi.useFakeTimers({ toFake: [...toFake], shouldAdvanceTime: true }));
afterEach(() => vi.useRealTimers());

test('a new account takes over what the guest did, once', async () => {
  const { auth, signUp, database, world } = await open(PLACES);
  world.answers['Carlton'] = false;
  TestBed.inject(OrderService).cart = [BOTTLE];
  auth.unauthFormSubmissions.push({ id: null, form: { noReview: true } } as never, { id: null, form: {} } as never);
  auth.unauthSequenceCompletions.push({ id: null, sequenceId: 'hiit' } as never);

  await signUp('mia');
  expect(database.read(userPath('mia'))).toMatchObject({ firstName: 'mia', lastName: 'van dyk', activeLocation: 'carlton' });
  expect(database.readList('users/mia/cart')).toMatchObject([{ product: { title: 'steel bottle' } }]);
  expect(database.readList('users/mia/sequenceCompletions')).toMatchObject([{ sequenceId: 'hiit' }]);
  const [reviewed] = database.readList('formSubmissions');
  expect(reviewed).toMatchObject({ uid: 'mia', email: 'mia@quellon.test', name: 'mia van dyk', location: 'carlton' });
  expect(database.readList('users/mia/forms')).toHaveLength(2);
  expect(database.read(`users/mia/forms/${reviewed.id}`)).toEqual(reviewed);

  await signUp('zoe');
  for (const part of ['cart', 'forms', 'sequenceCompletions']) expect(database.readList(`users/zoe/${part}`)).toEqual([]);
  expect(database.read(userPath('mia'))).toMatchObject({ firstName: 'mia' });
});

test('what a customer did before he signed in goes to no account that is made after him', async () => {
  const { auth, page, signUp, database } = await open({ [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)) });
  auth.unauthFormSubmissions.push({ id: null, form: {} } as never);
  auth.unauthSequenceCompletions.push({ id: null } as never);
  Object.assign(page, { email: 'ben@quellon.test', password: 'secret1' });
  await page.emailSignin();
  await TestBed.inject(SignInService).signOut();
  await settled();
  await signUp('mia');
  for (const path of ['formSubmissions', 'users/mia/forms', 'users/mia/sequenceCompletions']) expect(database.readList(path)).toEqual([]);
});

test('a record that does not come in time leads to the profile page', async () => {
  const { signUp, said, went, database } = await open(PLACES, { user: 'anna' });
  const done = signUp('mia', null);
  await settled();
  await vi.advanceTimersByTimeAsync(30_000);
  await done;
  expect(said.at(-1)).toContain('Your name & location failed to save.');
  expect(went).toEqual(['/profile']);
  expect(database.read(userPath('anna'))).toMatchObject({ firstName: 'anna', activeLocation: null });
});

test('a form that is refused at the sign-up waits for the new customer with his answers', async () => {
  const { auth, signUp, database, said } = await open(PLACES);
  const items = [{ ...newFormItem('q1'), type: 'input_text', value: 'My knee' }];
  auth.unauthFormSubmissions.push({ id: null, formId: 'health', form: { name: 'Health', items } } as never);
  vi.spyOn(TestBed.inject(SubmissionStore), 'write').mockRejectedValue(new Error('Too large.'));
  await signUp('mia');
  expect(said).toContain('"Health" was not sent: Too large. Your answers are still in the form.');
  expect(TestBed.inject(TypedAnswersService).of('health', 'mia')).toMatchObject({ q1: { value: 'My knee' } });
  expect(database.readList('users/mia/forms')).toEqual([]);
});

test('whoever tries again after a lost answer is signed in and goes on', async () => {
  const { signUp, database, went, said, page } = await open(PLACES, { answers: { Carlton: false } });
  const service = TestBed.inject(SignInService);
  const answer = service.signUp.bind(service);
  vi.spyOn(service, 'signUp').mockImplementationOnce(async (email, password) => {
    const account = await answer(email, password);
    await service.signOut();
    throw Object.assign(new Error(account.uid), { code: 'auth/network-request-failed' });
  });
  await signUp('mia', null);
  expect([said, went, page.firstName]).toEqual([['There is no connection. Please try again.'], [], 'mia']);
  await signUp('mia');
  expect(database.read(userPath('mia'))).toMatchObject({ firstName: 'mia', lastName: 'van dyk', activeLocation: 'carlton' });
  expect(went[0]).toBe('/checkout');
});

test('names that did not reach the account are stored at the next start', async () => {
  const { signUp } = await open();
  const done = signUp('mia', null);
  await settled();
  await vi.advanceTimersByTimeAsync(30_000);
  await done;
  TestBed.resetTestingModule();
  const email = 'mia@quellon.test';
  const bare = { ...blankUser('mia', email, new Date(0)), firstName: null };
  const { database } = await open({ ...PLACES, [userPath('mia')]: bare }, { user: 'mia' });
  const start = () => TestBed.inject(SignupNames).store({ uid: 'mia', email });
  await start();
  await settled();
  expect(database.read(userPath('mia'))).toMatchObject({ firstName: 'mia', lastName: 'van dyk', activeLocation: 'carlton' });
  await database.update(userPath('mia'), { firstName: null });
  await start();
  expect(database.read(userPath('mia'))).toMatchObject({ firstName: null }); // they are gone from the device
});

test('a refused sign-up keeps what was typed, except the password', async () => {
  const { page, said, signUp } = await open();
  await signUp('ben', null);
  expect(said).toEqual(['The email address is already in use by another account.']);
  expect(page).toMatchObject({ email: 'ben@quellon.test', firstName: 'mia', password: '' });
  expect(page.disableSignup()).toBe(true);
});

test.each([
  { name: 'two near ones', position: { lat: 0, lng: 0 }, says: 'more than 1 store', at: [] },
  { name: 'one near one', position: { lat: 0, lng: -0.3 }, says: 'our closest store', at: [] },
  { name: 'no position', position: null, says: 'not able to access', at: ['/location'] },
])('a new customer is told about the location: $name', async ({ position, says, at }) => {
  const { signUp, said, went, world } = await open(PLACES);
  world.answers['Carlton'] = false;
  const places = TestBed.inject(LocationService);
  if (position) Object.assign(places, { currentLocation: position, geolocateComplete: true });
  await signUp('mia');
  expect(said.at(-1)).toContain(says);
  expect(went).toEqual(['/checkout', ...at]);
});

test.each([
  { name: 'home', remembered: null, lands: '/checkout' },
  { name: 'to the page that asked for it', remembered: '/bookings/7', lands: '/bookings/7' },
])('signing in leads $name', async ({ remembered, lands }) => {
  const { page, auth, database, went } = await open({ [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)) });
  TestBed.inject(OrderService).cart = [BOTTLE];
  auth.signupRoute = remembered;
  Object.assign(page, { email: 'ben@quellon.test', password: 'secret1' });
  const done = page.emailSignin();
  await settled();
  expect(went).toEqual(remembered ? [] : [lands]);
  await vi.advanceTimersByTimeAsync(2_000);
  await done;
  expect(went).toEqual([lands]);
  expect(database.readList('users/ben/cart')).toHaveLength(1);
});

test('whoever has gone on before the sign-in is done stays there', async () => {
  const { page, auth, went } = await open({ [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)) }, { url: '/signin' });
  auth.signupRoute = '/bookings/7';
  Object.assign(page, { email: 'ben@quellon.test', password: 'secret1' });
  const done = page.emailSignin();
  await settled();
  await TestBed.inject(Router).navigateByUrl('/collections');
  await vi.advanceTimersByTimeAsync(2_000);
  await done;
  expect([went, page.theme.homeRoute]).toEqual([['/collections'], '/checkout']);
});

test('a rule for new customers decides where they land', async () => {
  const rule = { ...newHomepageRule(), mode: 'signup', route: 'welcome' };
  const { signUp, went } = await open({ [THEME.path]: { ...THEME.blank(), homepages: [rule] } });
  await signUp('mia');
  expect(went).toEqual(['/welcome']);
});

test('a wrong password is said and cleared', async () => {
  const { page, said } = await open();
  Object.assign(page, { email: 'ben@quellon.test', password: 'wrong-one' });
  await page.emailSignin();
  expect([page.password, ...said]).toEqual(['', 'Login Error: The email address or the password is wrong.']);
});

test('an account that was set up for its owner gets one mail to choose a password', async () => {
  const asked: unknown[] = [];
  const cloud = { '/users/checkPasswordUnknown': (body: never) => asked.push(body) > 0 };
  const { page, said, world } = await open({}, { cloud });
  page.mode = 'signup';
  for (const email of ['ben@quellon', 'ben@quellon.test', 'ben2@quellon.test']) {
    page.email = email;
    await page.checkEmailErrorAndUnkownPassword();
  }
  expect(asked).toEqual([{ email: 'ben@quellon.test' }]);
  expect([page.mode, ...world.mails]).toEqual(['login', 'reset ben@quellon.test']);
  expect(said).toEqual([expect.stringContaining('Account Detected: We knew you were coming')]);
});

test('a field is judged when it is left, all of them when the sign-up is asked for', async () => {
  const { page, went } = await open();
  page.email = 'mia@';
  expect(page.errors).toBe('');
  page.judge('email');
  expect(page.errors).toBe('Email address needs to be added or is incorrectly formatted.');
  Object.assign(page, { email: 'mia@quellon.test', firstName: 'Mia', password: 'secret1', confirmPassword: 'secret2' });
  expect(page.errors).toBe('');
  await page.signup();
  expect([page.errors, went]).toEqual(['Please add a surname.\nPasswords dont match.', []]);
});

test('whoever signs in in another window is led home here too', async () => {
  const { went } = await open({ [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)) });
  await TestBed.inject(SignInService).signIn('ben@quellon.test', 'secret1');
  await settled();
  expect(went).toHaveLength(1);
});

import { TestBed } from '@angular/core/testing';

import { environment } from '../../../environments/environment';
import { BOOKABLE, newWeeklyRule } from '../../../records/bookable';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { CUSTOM_PAGE } from '../../../records/custom-page';
import { LOCATION } from '../../../records/location';
import { PUBLISHABLE_KEY } from '../../../records/payment';
import { appIndexPath, LESSONS, submissionsPath } from '../../../records/maker-app';
import { ASSETS, newAsset, type PlatformAsset } from '../../../records/maker-asset';
import { PACKAGES } from '../../../records/maker-package';
import { PRODUCT } from '../../../records/product';
import { REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { SUBSCRIBABLE } from '../../../records/subscribable';
import { THEME } from '../../../records/theme';
import { blankUser, userPath } from '../../../records/user';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { ZuvoService } from './zuvo.service';

const asset = (type: string, firestorePath: string, body: object, more: Partial<PlatformAsset> = {}): PlatformAsset => ({
  ...newAsset({
    name: 'Ours',
    description: null,
    appOriginId: 'another app',
    type,
    firestorePath,
    method: 'add',
    setValue: null,
    asset: body,
    assetId: 'one',
    latestUpdate: new Date(),
    image: '',
  }),
  ...more,
});

async function open(stored: Stored = {}, options: Options = {}) {
  const anna = { [userPath('anna')]: { ...blankUser('anna', 'anna@quellon.test', new Date(0)), activeLocation: 'north' } };
  const scene = await setScene({ ...anna, ...stored }, { roles: ['staff'], ...options });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const zuvo = TestBed.inject(ZuvoService);
  await settled();
  const bring = (it: PlatformAsset, ...answers: Partial<Parameters<ZuvoService['importAsset']>> | []) =>
    zuvo.importAsset(it, null, (answers[0] as never) ?? null, (answers[1] as never) ?? null, true).catch(() => 'refused');
  return { ...scene, zuvo, bring };
}

test('every fifth tap on a name offers to publish what it names, without what the business keeps to itself', async () => {
  const answers: Record<string, unknown> = { 'Add Asset': null };
  const { maker, said, zuvo } = await open({}, { answers });
  await maker.replace(`${ASSETS}/mat`, { name: 'Our mat', description: 'Kept' });
  const tap = async (times: number, id: string, type = 'product') => {
    for (let tap = 0; tap < times; tap++) await zuvo.publish(type, { id, title: id, password: 'secret' });
  };
  await tap(4, 'mat');
  expect(said).toEqual([]);
  await tap(1, 'mat'); // cancelled
  await tap(4, 'mat');
  answers['Add Asset'] = { name: '', description: '' };
  await tap(1, 'stamps', 'reward_program');
  await tap(5, 'mat');
  const question = 'Add Asset';
  const outcomes = ['Added new reward_program asset to zuvo', question, 'Updated existing product asset to zuvo'];
  expect(said).toEqual([question, question, ...outcomes]);

  const assets = maker.readList<PlatformAsset>(ASSETS);
  expect(assets.find(({ id }) => id === 'mat')).toMatchObject({ name: 'Our mat', description: 'Kept', asset: { title: 'mat' } });
  const added = assets.find(({ id }) => id !== 'mat');
  expect(added).toMatchObject({ name: 'unnamed', description: null, assetId: 'stamps', method: 'add', asset: { title: 'stamps' } });
  expect(added?.asset).not.toHaveProperty('password');
});

test.each<[string, PlatformAsset]>([
  ['a place that its kind does not have', asset('product', 'config/stripe/secret', {}, { assetId: 'secret' })],
  ['a kind that nobody knows', asset('role', 'users/anna/groups', {})],
  ['an id that leads elsewhere', asset('product', PRODUCT.path, {}, { assetId: 'one/reviews/two' })],
  ['another field', asset('tabs', THEME.path, [], { method: 'update', setValue: 'theme', assetId: null })],
  ['another way to write', asset('product', PRODUCT.path, {}, { method: 'set' })],
  ['a list for a record', asset('product', PRODUCT.path, [])],
])('an import refuses %s', async (_, offered) => {
  const { bring, said, zuvo } = await open({ [THEME.path]: THEME.blank() });
  expect([await bring(offered), await (await zuvo.importer()).isStored(offered).catch(() => 'refused')]).toEqual(['refused', 'refused']);
  expect(new Set(said)).toEqual(new Set([`Ours ${offered.type} could not be imported. It does not belong where it says.`]));
});

test('a record comes with the answers of its importer, and comes again without taking them away', async () => {
  const program = asset('reward_program', REWARD_PROGRAM.path, { name: 'Stamps', cost: 5, availableAt: ['elsewhere'] });
  program.mergeFields = [{ name: 'Cost', description: '', mandatory: true, key: 'cost', type: 'number', value: null }];
  const { zuvo, database, said } = await open();
  const stored = () => database.read<RewardProgram & { cost: number }>(`${REWARD_PROGRAM.path}/one`);
  await zuvo.importAsset(structuredClone(program), [{ key: 'cost', value: 9 }], null, null, true);
  const first = stored();
  expect(first).toMatchObject({ id: 'one', name: 'Stamps', cost: 9, availableAt: [] });
  expect(first?.password).toBeTruthy();

  await database.merge(`${REWARD_PROGRAM.path}/one`, { name: 'Changed' });
  await zuvo.importAsset(structuredClone(program), [{ key: 'cost', value: 1 }], null, null, true);
  expect(stored()).toEqual(first);
  const again = ['Ours reward_program already exists... updating ', 'Ours reward_program updated asset '];
  expect(said).toEqual(['Ours reward_program created asset ', ...again]);
});

test('classes and prices are those of the business itself', async () => {
  const asked: object[] = [];
  const answer = (id: string) => (body: object) => ({ id: asked.push(body) && id });
  const cloud = { '/product/add': answer('prod'), '/product/addplan': answer('plan') };
  const { bring, database, said } = await open(
    { [PUBLISHABLE_KEY]: { publishableKey: 'pk' }, [`${LOCATION.path}/north`]: { currency: 'aud' } },
    { cloud },
  );
  const yoga = () => asset('bookable', BOOKABLE.path, { ...BOOKABLE.blank(), type: 'recurring' });
  const rule = { ...newWeeklyRule(), id: 'rule', startTime: '18:0', duration: 60 };
  rule.days = rule.days.map((day, index) => ({ ...day, selected: index === 1 || index === 3 }));
  await bring(yoga(), undefined, [rule] as never);
  await bring(yoga());
  const classes = database.read(`${BOOKABLE.path}/one`) as ReturnType<typeof BOOKABLE.blank>;
  expect([classes.recurringOptions.bookableItems.length, classes.recurranceConfigs.length, classes.availableAt]).toEqual([12, 1, 'north']);

  const pass = () => asset('subscribable', SUBSCRIBABLE.path, { ...SUBSCRIBABLE.blank(), title: 'Pass', stripePlanId: 'theirs' });
  expect(await bring(pass())).toBe('left out');
  expect(said.at(-1)).toBe('cannot create subscribable... please setup stripe');
  expect(database.read(`${SUBSCRIBABLE.path}/one`)).toBeNull();
  expect(await bring(pass(), { price: 19.99, interval: 'month' } as never)).toBe('whole');
  await bring(pass());
  expect(database.read(`${SUBSCRIBABLE.path}/one`)).toMatchObject({ amount: 19.99, stripePlanId: 'plan', availableAt: 'north' });
  expect(asked).toEqual([{ name: 'one' }, expect.objectContaining({ amount: 1999, interval: 'month' })]);
});

test('appointments, the date of an event and the stock stay as the business has set them when their record comes again', async () => {
  const { bring, database } = await open();
  const salon = () => asset('bookable', BOOKABLE.path, { ...BOOKABLE.blank(), type: 'ongoing', name: 'Salon' });
  await bring(salon());
  const ours = {
    name: 'Ours',
    ongoingOptions: { bookableItems: [{ name: 'Colour', price: 120 }] },
    eventOptions: { startTime: new Date(5) },
  };
  await database.merge(`${BOOKABLE.path}/one`, ours);
  await bring(salon());
  expect(database.read(`${BOOKABLE.path}/one`)).toMatchObject({ ...ours, name: 'Salon' });

  const mat = () => asset('product', PRODUCT.path, { ...PRODUCT.blank(), title: 'mat' });
  await bring(mat());
  await database.merge(`${PRODUCT.path}/one`, { title: 'our mat', inventoryTrackers: [{ number: 7 }] });
  await bring(mat());
  expect(database.read(`${PRODUCT.path}/one`)).toMatchObject({ title: 'mat', inventoryTrackers: [{ number: 7 }] });
});

test('entries of a menu are added to it, or take its place', async () => {
  const [ours, theirs] = [{ title: 'Ours' }, { title: 'Theirs' }];
  const { bring, database } = await open({ [THEME.path]: { pages: [ours], tabs: [ours] } });
  const menu = (type: string, setValue: string, method: 'set' | 'update') =>
    asset(type, THEME.path, [theirs], { method, setValue, assetId: null });
  await bring(menu('features_menu', 'pages', 'update'));
  await bring(menu('tabs', 'tabs', 'update'));
  expect(database.read(THEME.path)).toMatchObject({ pages: [ours, theirs], tabs: [theirs] });
  await bring(menu('features_menu', 'pages', 'set'));
  expect(database.read(THEME.path)).toMatchObject({ pages: [theirs] });
});

test('customers go on paying into the account of their own business when it takes over settings', async () => {
  const { path, blank } = CHECKOUT_SETTINGS;
  const { bring, database } = await open({ [path]: { ...blank(), bsb: '063001' } });
  await bring(asset('checkout_settings', path, { ...blank(), bsb: '999999', abn: '9', minimum: 10 }, { method: 'set', assetId: null }));
  expect(database.read(path)).toMatchObject({ abn: null, bsb: '063001', minimum: 10 });
});

test('a package names what it left out; the scripts of pages come with developers only', async () => {
  const script = { inline: 'act()', attributes: [] };
  const page = asset(
    'page',
    CUSTOM_PAGE.path,
    { html: '<b onclick="act()">Hi</b>', markdown: 'a > b', scripts: [script] },
    { name: 'Welcome' },
  );
  const { maker, database, zuvo, said } = await open();
  await maker.replace(`${ASSETS}/a`, page);
  await maker.replace(`${ASSETS}/b`, asset('subscribable', SUBSCRIBABLE.path, {}, { name: 'Pass' }));
  await maker.replace(`${PACKAGES}/yoga`, { ids: ['a', 'b', 'gone'], name: 'Yoga' });
  await zuvo.importPackage({ ids: ['a', 'b', 'gone'], name: 'Yoga' });
  expect(said.slice(-2)).toEqual([
    'Completed implmentation of "Yoga" package.',
    'Not Everything Was Imported: Welcome came without its scripts, which only developers can import.<br>' +
      'Pass needs card payments and a price.<br>An asset that is no longer in the library could not be imported.',
  ]);
  expect(database.read(`${CUSTOM_PAGE.path}/one`)).toMatchObject({ html: '<b>Hi</b>', markdown: 'a > b', scripts: [] });
  expect(zuvo.packages.map(({ assets }) => assets.map(({ name }) => name))).toEqual([['Welcome', 'Pass']]);
});

test('a page that staff import again keeps its buttons with their scripts', async () => {
  const scripted = (act: string) => ({ html: `<b onclick="${act}">Book</b>`, scripts: [{ inline: act, attributes: [] }] });
  const { bring, database } = await open({ [`${CUSTOM_PAGE.path}/one`]: { ...scripted('ours()'), title: 'old' } });
  for (const [title, theirs] of Object.entries({ newer: scripted('theirs()'), newest: { ...scripted('theirs()'), scripts: [] } })) {
    expect(await bring(asset('page', CUSTOM_PAGE.path, { ...theirs, title }))).toBe('without scripts');
    expect(database.read(`${CUSTOM_PAGE.path}/one`)).toMatchObject({ ...scripted('ours()'), title });
  }
});

test('a lesson keeps an id of its own, under which staff have ticked it off', async () => {
  const { maker, zuvo } = await open();
  await maker.replace(`${LESSONS}/a`, { id: 'own', index: 0 });
  await maker.replace(`${LESSONS}/b`, { index: 1 });
  await zuvo.getLessons();
  expect(zuvo.lessons.map(({ id }) => id)).toEqual(['own', 'b']);
});

test('the wish for the apps in the stores reaches the maker, or can be said again', async () => {
  const { maker, database, zuvo } = await open();
  expect(await zuvo.submitApp()).toBe(false);
  await maker.replace(appIndexPath(environment.zuvoId), { email: 'o@quellon.test', uid: 'owner' });
  expect(await zuvo.submitApp()).toBe(true);
  expect(maker.read(appIndexPath(environment.zuvoId))).toMatchObject({ submitted: true, uid: 'owner' });
  expect(database.readList(submissionsPath(environment.zuvoId))).toMatchObject([{ email: 'o@quellon.test', uid: 'owner' }]);
});

import { By } from '@angular/platform-browser';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { APP_LINK } from '../../../records/app-link';
import { BOOKABLE } from '../../../records/bookable';
import { LOCATION, type LocationRecord } from '../../../records/location';
import { blankWeek } from '../../../records/opening-hours';
import { PUBLISHABLE_KEY } from '../../../records/payment';
import { newAsset } from '../../../records/maker-asset';
import { newPackage } from '../../../records/maker-package';
import { PRODUCT } from '../../../records/product';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { newHomepageRule, THEME, WIZARD_RULE } from '../../../records/theme';
import { blankUser, membershipsPath, userPath } from '../../../records/user';
import type { Stored as StoredRecord } from '../../../records/stored';
import { ThemeService } from '../../services/theme/theme.service';
import { settled, showPage, type Stored } from '../../testing';
import { AppLinkStepComponent } from './steps/app-link-step.component';
import { NotificationsStepComponent } from './steps/account-steps.component';
import { FinishStepComponent } from './steps/frame-steps.component';
import { HoursStepComponent, LocationStepComponent } from './steps/place-steps.component';
import { PackageStepComponent } from './steps/package-step.component';
import { PaymentStepComponent } from './steps/payment-step.component';
import { ThemeStepComponent } from './steps/theme-step.component';
import { WizardPageModule } from './wizard.module';
import { WizardPage } from './wizard.page';

const PLACE = `${LOCATION.path}/north`;
const FLAGS = staffDisplayPath('north');

async function open(stored: Stored = {}, answers: Record<string, unknown> = {}) {
  const business = {
    [userPath('anna')]: blankUser('anna', 'anna@quellon.test', new Date(0)),
    [PLACE]: { ...LOCATION.blank(), openingHours: blankWeek() },
    [FLAGS]: blankStaffDisplay(),
    ...stored,
  };
  const scene = await showPage(WizardPageModule, WizardPage, {}, business, { roles: ['staff'], answers });
  const step = <T>(type: Type<T>) => scene.fixture.debugElement.query(By.directive(type)).componentInstance as T;
  const { wizard } = scene.page;
  return { ...scene, step, wizard, now: () => scene.page.steps[wizard.currentMainSlide()].name };
}

test('a step is complete when it was done or skipped, and the wizard ends at its last slide', async () => {
  const { page, wizard, database, now, fixture } = await open();
  expect([now(), page.returnProgress()]).toEqual(['Welcome', 0]);
  expect(fixture.nativeElement.querySelector('app-wizard-step[title]')).toBeNull(); // a tooltip over all of it
  expect(database.read(userPath('anna'))).toMatchObject({ activeLocation: 'north' }); // or nothing could be imported
  wizard.complete('wizardIntro');
  await settled();
  expect([now(), page.returnProgress()]).toEqual(['Theme', 1 / 12]);
  wizard.slidePrev();
  wizard.slidePrev();
  expect(now()).toBe('Welcome');
  wizard.slideTo(11);
  wizard.slideNext();
  expect([now(), page.returnProgress()]).toEqual(['Finish', 1 / 12]);
});

test('without a location the steps lead on and store nothing', async () => {
  const { page, wizard, database, step, now } = await open({ [PLACE]: {}, [FLAGS]: {} });
  await database.remove(PLACE);
  wizard.locationId = null;
  await step(LocationStepComponent).wizardLocation();
  expect([now(), page.returnProgress(), database.readList(LOCATION.path)]).toEqual(['Theme', 0, []]);
});

test('staff whose location was deleted set up the one that serves them', async () => {
  const { wizard, step } = await open({ [userPath('anna')]: { activeLocation: 'gone' } });
  await step(HoursStepComponent).wizardOpening();
  await settled();
  expect(wizard.returnIsComplete('wizardOpening')).toBe(true);
});

test('a point brings its time zone; hours hold for the chosen days', async () => {
  const { wizard, database, step } = await open();
  const place = step(LocationStepComponent);
  place.subjectLocation = { lat: -36.9, lng: 174.8 };
  await place.wizardLocation();
  const hours = step(HoursStepComponent);
  hours.days.forEach((day, index) => (day.selected = index === 6));
  await hours.wizardOpening();
  await vi.waitFor(() => expect(database.read(PLACE)).toMatchObject({ lat: -36.9, openingHoursTz: 'Pacific/Auckland' }));
  const week = () => (database.read<LocationRecord>(PLACE)?.openingHours ?? []).map(({ open, close }) => `${open}-${close}`);
  expect(week()).toEqual([...Array<string>(6).fill('12:00-12:00'), '08:00-17:00']);
  await hours.wizardOpening(hours.always);
  expect(new Set(week())).toEqual(new Set(['00:00-23:59']));
  hours.days[6].selected = false;
  expect([hours.incomplete, wizard.returnIsComplete('wizardOpening')]).toEqual([true, true]);
});

test('the map begins at the stored place and tells whose time it keeps; the menus come back when the wizard is left', async () => {
  const { element, step } = await open({ [PLACE]: { ...LOCATION.blank(), lat: 52.5, lng: 13.4 } });
  const place = step(LocationStepComponent);
  await vi.waitFor(() => expect([place.subjectLocation, place.zone]).toEqual([{ lat: 52.5, lng: 13.4 }, 'Europe/Berlin']));
  const theme = TestBed.inject(ThemeService);
  expect(theme.splitDisabled).toBe(true);
  element.dispatchEvent(new Event('ionViewWillLeave'));
  expect(theme.splitDisabled).toBe(theme.defaults.booleansplitdisabled);
});

test('colours are offered once each; one of their own is marked', async () => {
  const { step } = await open({ 'theme/palette': { colors: ['#112233', '#445566', '#112233'] } });
  const theme = step(ThemeStepComponent);
  expect([theme.palette, theme.modcolor]).toEqual([['#112233', '#445566'], '#112233']);
  theme.changeColor('#abcdef');
  expect(theme.currentColorNotInSuggested()).toBe(true);
});

test('keys are stored when both look like keys', async () => {
  const { database, step, now } = await open();
  const payment = step(PaymentStepComponent);
  payment.publishableKey = 'pk_test_a';
  expect(payment.stripeSubmitable()).toBe(false);
  payment.secretKey = 'sk_live_b';
  expect(payment.stripeSubmitable()).toBe(true);
  await payment.wizardStripe();
  expect([database.read(PUBLISHABLE_KEY), now()]).toMatchObject([{ publishableKey: 'pk_test_a' }, 'Theme']);
});

test('staff hear of what happens at the location', async () => {
  const { database, step } = await open();
  await step(NotificationsStepComponent).enableStaffNotifications();
  expect(database.read(`${membershipsPath('anna')}/staff-north`)).toMatchObject({ type: 'notifications', index: 100 });
});

test('an address that another app has is refused; a free one completes the step once it was told', async () => {
  const { maker, said, step, wizard } = await open();
  await maker.replace('links/other', { ...APP_LINK.blank(), linkId: 'fit' });
  const link = step(AppLinkStepComponent);
  await link.checkLink('fit');
  expect(link.linkUnavailable).toBe(true);
  await link.createLink();
  expect([link.linkId, wizard.returnIsComplete('wizardAppLink')]).toEqual([null, false]);

  const [late] = [link.checkLink('fit'), link.checkLink('fitter')];
  await late;
  await settled();
  expect([link.linkId, link.linkUnavailable]).toEqual(['fitter', false]);
  await link.createLink();
  await settled();
  expect(wizard.returnIsComplete('wizardAppLink')).toBe(true);
  expect(maker.readList<StoredRecord>('links').filter((each) => Reflect.get(each, 'linkId') === 'fitter')).toHaveLength(1);
  expect(said[0]).toBe('Not Available: Your proposed link is already taken. Please try another.');
  expect(said[1]).toMatch(/^Applink Created/);
});

test('an address is copied and opened while the taps for it are answered: later, Safari refuses both', async () => {
  const { step, wizard } = await open({}, { 'Applink Created': 'Open Link' });
  const write = vi.fn(async ([item]: { content: Record<string, Promise<Blob>> }[]) => void (await item.content['text/plain']));
  Object.defineProperty(navigator, 'clipboard', { configurable: true, value: { write } });
  vi.stubGlobal('ClipboardItem', class { constructor(readonly content: unknown) {} }); // prettier-ignore
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const link = step(AppLinkStepComponent);
  await link.checkLink('fitter');
  const creating = link.createLink();
  expect(write).toHaveBeenCalledOnce();
  await creating;
  expect([opened.mock.calls, wizard.returnIsComplete('wizardAppLink')]).toEqual([[[`${link.host}fitter`, '_blank', 'noopener']], true]);
  Reflect.deleteProperty(navigator, 'clipboard');
  vi.unstubAllGlobals();
});

test('a package waits for what only the business knows, and names what it left out', async () => {
  const { database, maker, said, step, wizard } = await open();
  const place = { appOriginId: 'other', description: null, method: 'add', setValue: null, image: '', latestUpdate: new Date(0) } as const;
  const tea = newAsset({ ...place, name: 'Tea', type: 'product', firestorePath: PRODUCT.path, assetId: 'tea', asset: { title: 'tea' } });
  tea.mergeFields = [{ name: 'Price', description: '', mandatory: true, key: 'basePrice', type: 'number', value: null }];
  const yoga = newAsset({ ...place, name: 'Yoga', type: 'bookable', firestorePath: 'users', assetId: 'yoga', asset: BOOKABLE.blank() });
  await maker.replace('assets/a', tea);
  await maker.replace('assets/b', yoga);
  const offer = { ids: ['b', 'gone', 'a'], name: 'Start', industry: 'food', type: null, image: '', appOriginId: 'other' };
  await maker.replace('packages/p', newPackage(offer));

  const choice = step(PackageStepComponent);
  await choice.zuvo.getAssets();
  choice.setIndustryPackageFilter('food');
  const [chosen] = choice.returnRelevantPackages();
  expect(choice.returnRequiresConfiguration(chosen).map(({ name }) => name)).toEqual(['Tea']);
  chosen.assets[1].mergeFields[0].value = 4.5;
  expect(choice.returnRequiresConfiguration(chosen)).toEqual([]);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await choice.wizardBase(chosen);
  await settled();
  expect(database.read('products/tea')).toMatchObject({ price: 4.5 });
  expect([wizard.returnIsComplete('wizardBase'), choice.returnAmountInstalled(chosen)]).toEqual([true, 0.5]);
  expect(said).toEqual(['Not Everything Was Imported: Yoga could not be imported.']);
});

test('the end of the wizard removes the rule that leads there, and brings the menus back', async () => {
  const other = { ...newHomepageRule(), route: '/shop' };
  const look = THEME.blank();
  const theme = { ...look.theme, booleanfeaturemenuhidden: true };
  const { database, step, went, said } = await open({ [THEME.path]: { ...look, theme, homepages: [WIZARD_RULE, other, WIZARD_RULE] } });
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const finished = step(FinishStepComponent).wizardLessons();
  await vi.advanceTimersByTimeAsync(3000);
  vi.useRealTimers();
  await finished;
  const expected = { homepages: [WIZARD_RULE, other], theme: { booleanfeaturemenuhidden: false } };
  await vi.waitFor(() => expect(database.read(THEME.path)).toMatchObject(expected));
  expect(went.at(-1)).toBe('/controls');
  expect(said.at(-1)).toMatch(/^Welcome to App Controls: Press \(\?\)/);
  expect(database.read(FLAGS)).toMatchObject({ wizardLessons: true });
});

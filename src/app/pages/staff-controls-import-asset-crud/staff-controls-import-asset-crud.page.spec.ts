import { TestBed } from '@angular/core/testing';

import { BOOKABLE, newWeeklyRule } from '../../../records/bookable';
import { ASSETS, newAsset, type PlatformAsset } from '../../../records/maker-asset';
import { PRODUCT } from '../../../records/product';
import { LOCATION } from '../../../records/location';
import { blankUser, userPath } from '../../../records/user';
import { environment } from '../../../environments/environment';
import { settled, showPage } from '../../testing';
import { StaffControlsImportAssetCrudPageModule } from './staff-controls-import-asset-crud.module';
import { StaffControlsImportAssetCrudPage } from './staff-controls-import-asset-crud.page';

const SINCE = new Date('2026-05-04T10:00:00.250Z');
const place = { appOriginId: 'other', description: null, method: 'add', setValue: null, image: '', latestUpdate: SINCE } as const;
const tea: PlatformAsset = {
  ...newAsset({
    ...place,
    name: 'Tea',
    type: 'product',
    firestorePath: PRODUCT.path,
    assetId: 'tea',
    asset: { title: 'tea', since: SINCE },
  }),
  mergeFields: [{ name: 'Price', description: '', mandatory: true, key: 'basePrice', type: 'number', value: null }],
};
const body = { ...BOOKABLE.blank(), type: 'recurring' };
const yoga = newAsset({ ...place, name: 'Yoga', type: 'bookable', firestorePath: BOOKABLE.path, assetId: 'yoga', asset: body });

async function open(id: string, offered: PlatformAsset, answers: Record<string, unknown>, email = 'anna@quellon.test') {
  const anna = { ...blankUser('anna', email, new Date(0)), activeLocation: 'north' };
  const stored = { [userPath('anna')]: anna, [`${LOCATION.path}/north`]: LOCATION.blank() };
  const scene = await showPage(StaffControlsImportAssetCrudPageModule, StaffControlsImportAssetCrudPage, { id }, stored, { answers });
  await scene.maker.replace(`${ASSETS}/${id}`, offered);
  await scene.page['read']();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  return { ...scene, stands: () => scene.maker.read<PlatformAsset>(`${ASSETS}/${id}`) };
}

test('asks for what an asset leaves open, once; a closed question ends the import', async () => {
  const answers: Record<string, unknown> = { 'Price merge': null };
  const { page, database, said } = await open('a', tea, answers);
  await page.import();
  expect([said, database.read('products/tea')]).toEqual([['Price merge'], null]);
  answers['Price merge'] = { value: '4.5' };
  await page.import();
  await page.import();
  expect(database.read('products/tea')).toMatchObject({ price: 4.5, basePrice: 4.5, since: SINCE });
  const first = ['Price merge', 'Price merge', 'Tea product created asset '];
  expect(said).toEqual([...first, 'Tea product already exists... updating ', 'Tea product updated asset ']);
});

test('asks again for a number until there is one', async () => {
  const typed = ['', '1.250'];
  const answers = {
    get 'Price merge'() {
      return { value: typed.shift() };
    },
  };
  const { page, database } = await open('a', tea, answers);
  await page.import();
  expect(database.read('products/tea')).toMatchObject({ price: 1250, basePrice: 1250 });
});

test('what an importer has answered stays out of the library when the maker saves', async () => {
  const { page, database, stands } = await open('a', tea, { 'Price merge': { value: '4.5' } }, environment.makerAccountEmail);
  await page.import();
  expect(database.read('products/tea')).toMatchObject({ price: 4.5 });
  await page.save();
  expect(stands()?.asset).toEqual(tea.asset);
});

test('asks for classes until there are enough', async () => {
  const rule = { ...newWeeklyRule(), id: 'r', startTime: '9:0' };
  rule.days[1].selected = true;
  let asked = 0;
  const answers = {
    get 'Add Classes'() {
      return asked++ < 2;
    },
    BookableWeeklyRecurranceConfigCrudPage: { role: 'add', data: rule },
  };
  const { page, database } = await open('a', yoga, answers);
  await page.import();
  expect(database.read(`${BOOKABLE.path}/yoga`)).toMatchObject({ recurranceConfigs: [rule, rule], availableAt: 'north' });
});

test('only the maker renames an asset, and edits its record as a text', async () => {
  const buttons = (scene: { element: HTMLElement }) =>
    [...scene.element.querySelectorAll('ion-buttons ion-button')].map((it) => it.getAttribute('title'));
  const taker = await open('a', tea, {});
  expect(buttons(taker)).toEqual(['Import', 'Side menus']);
  TestBed.resetTestingModule();
  const scene = await open('a', tea, {}, environment.makerAccountEmail);
  const { page, said, stands } = scene;
  expect(buttons(scene)).toEqual(['Duplicate', 'Import', 'Delete', 'Save', 'Side menus']);
  page.subjectAsset!.name = 'Green tea';
  await page.save();
  expect(stands()).toMatchObject({ name: 'Green tea', asset: tea.asset });

  page.assetString = page.assetString.replace('"tea"', '"green tea"');
  await page.save();
  expect(stands()?.asset).toEqual({ title: 'green tea', since: SINCE });
  page.assetString = '{';
  await page.save();
  await settled();
  expect(stands()?.asset).toEqual({ title: 'green tea', since: SINCE });
  expect(said).toEqual(['Saved: Saved asset changes', 'Saved: Saved asset changes', 'The detail is not valid JSON.']);
});

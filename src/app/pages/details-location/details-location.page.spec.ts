import { LOCATION } from '../../../records/location';
import { cartPath } from '../../../records/order';
import { PRODUCT } from '../../../records/product';
import { userPath } from '../../../records/user';
import { newLine } from '../../../rules/cart';
import { orderedCopy } from '../../../rules/price';
import { settled, showPage } from '../../testing';
import { DetailsLocationPageModule } from './details-location.module';
import { DetailsLocationPage } from './details-location.page';

const place = (name: string, manualSelect = 'always') => ({ ...LOCATION.blank(), name, manualSelect });
const line = newLine(orderedCopy(PRODUCT.blank(), []), 1);
const stored = {
  [`${LOCATION.path}/a`]: place('Fitzroy'),
  [`${LOCATION.path}/b`]: place('Carlton'),
  [`${LOCATION.path}/c`]: place('Depot', 'never'),
  [userPath('anna')]: { activeLocation: 'a' },
  [`${cartPath('anna')}/1`]: line,
  [`${cartPath('anna')}/2`]: line,
};
const buttons = (element: HTMLElement) =>
  [...element.querySelectorAll('ion-content ion-card')].map((card) => card.querySelector('ion-button')?.textContent?.trim());

test('a change of location empties the cart, a refused one keeps it', async () => {
  const { page, element, fixture, database, said } = await showPage(DetailsLocationPageModule, DetailsLocationPage, {}, stored);
  expect(buttons(element)).toEqual(['Active', 'Change', undefined]);

  await page.setAsDefaultLocation(page.places.locations[1]);
  await settled();
  fixture.detectChanges();
  expect(buttons(element)).toEqual(['Change', 'Active', undefined]);
  expect(database.readList(cartPath('anna'))).toEqual([]);
  expect(said).toEqual(['Location Set: Carlton: Your active location has been changed.']);

  await database.replace(`${cartPath('anna')}/3`, line);
  await settled();
  await database.remove(userPath('anna'));
  await page.setAsDefaultLocation(page.places.locations[0]);
  expect(database.readList(cartPath('anna'))).toHaveLength(1);
});

test('who was at a location that is gone can choose any other', async () => {
  const moved = { ...stored, [userPath('anna')]: { activeLocation: 'sold' } };
  const { element } = await showPage(DetailsLocationPageModule, DetailsLocationPage, {}, moved);
  expect(buttons(element)).toEqual(['Change', 'Change', undefined]);
});

test('visitors have nothing to press', async () => {
  const { element } = await showPage(DetailsLocationPageModule, DetailsLocationPage, {}, stored, { user: null });
  expect(buttons(element)).toEqual([undefined, undefined, undefined]);
});

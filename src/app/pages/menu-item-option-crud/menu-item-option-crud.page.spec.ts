import { PRODUCT_OPTION } from '../../../records/product-option';
import { showPage } from '../../testing';
import { MenuItemOptionCrudPageModule } from './menu-item-option-crud.module';
import { MenuItemOptionCrudPage } from './menu-item-option-crud.page';

const typed = { name: ' Medium ', category: ' Sizes ', categoryGroup: ' Tees ' };

test.each([
  ['add', { name: 'medium', category: 'sizes', categoryGroup: 'tees', active: false }],
  ['m', { name: ' Medium ', category: 'sizes', categoryGroup: 'tees', price: 2 }],
])('names are tidied: "%s"', async (oid, expected) => {
  const stored = { [`${PRODUCT_OPTION.path}/m`]: { ...PRODUCT_OPTION.blank(), price: 2 } };
  const { page, database } = await showPage(MenuItemOptionCrudPageModule, MenuItemOptionCrudPage, { oid }, stored, { roles: ['staff'] });
  Object.assign(page.editor.record, typed);
  await (oid === 'add' ? page.editor.add() : page.editor.save());
  expect(await database.readList(PRODUCT_OPTION.path, { where: [['category', '==', 'sizes']] })).toMatchObject([expected]);
});

test.each([
  ['', 0],
  ['7,5', 7.5],
  ['1.250', 1250],
  ['-2', -2],
])('an option whose price is "%s" costs $%d more', async (value, price) => {
  const stored = { [`${PRODUCT_OPTION.path}/m`]: { ...PRODUCT_OPTION.blank(), name: 'medium', price: 2 } };
  const scene = await showPage(MenuItemOptionCrudPageModule, MenuItemOptionCrudPage, { oid: 'm' }, stored, { roles: ['staff'] });
  scene.element.querySelector('app-number-row ion-input')?.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  await scene.page.editor.save();
  expect(await scene.database.readList(PRODUCT_OPTION.path)).toMatchObject([{ price }]);
});

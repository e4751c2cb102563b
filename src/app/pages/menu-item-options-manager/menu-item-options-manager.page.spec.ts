import { PRODUCT_OPTION } from '../../../records/product-option';
import { showPage } from '../../testing';
import { MenuItemOptionsManagerPageModule } from './menu-item-options-manager.module';
import { MenuItemOptionsManagerPage } from './menu-item-options-manager.page';

const option = (name: string, categoryGroup: string) => ({ ...PRODUCT_OPTION.blank(), name, category: 'colour', categoryGroup });
const stored = { [`${PRODUCT_OPTION.path}/a`]: option('red', 'tees'), [`${PRODUCT_OPTION.path}/b`]: option('black', '') };

test.each([
  ['one category for staff, who see no groups', 'staff', 1],
  ['one in each group for developers', 'developer', 2],
] as const)('a category of two groups is %s', async (_, role, times) => {
  const { text } = await showPage(MenuItemOptionsManagerPageModule, MenuItemOptionsManagerPage, {}, stored, { roles: [role] });
  expect(text().match(/Category: Colour/g)).toHaveLength(times);
  expect(text()).toMatch(/Red.*Black/s);
});

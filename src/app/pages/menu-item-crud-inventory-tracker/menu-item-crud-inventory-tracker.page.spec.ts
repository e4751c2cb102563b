import { blankLevel, blankTracker } from '../../../records/inventory';
import { showPage } from '../../testing';
import { MenuItemCrudInventoryTrackerPageModule } from './menu-item-crud-inventory-tracker.module';
import { MenuItemCrudInventoryTrackerPage } from './menu-item-crud-inventory-tracker.page';

test('levels are kept in order on a copy of the tracker', async () => {
  const full = { ...blankLevel(), title: 'full', lowerLimit: 10, upperLimit: 99 };
  const tracker = { ...blankTracker('mats', 'melbourne'), displayInventoryLevel: true, inventoryLevels: [full] };
  const { page, fixture } = await showPage(MenuItemCrudInventoryTrackerPageModule, MenuItemCrudInventoryTrackerPage);
  expect(page.subjectInventoryTracker()).toMatchObject({ type: 'product', number: 0, inventoryLevels: [] });

  fixture.componentRef.setInput('product', { options: [], inventoryTrackers: [tracker] });
  fixture.componentRef.setInput('index', 0);
  Object.assign(page.newLevelMarker, { title: 'few', lowerLimit: 2, upperLimit: 9 });
  page.addLevelMarker();
  const titles = () => page.subjectInventoryTracker().inventoryLevels.map(({ title }) => title);
  expect(titles()).toEqual(['few', 'full']);
  page.deleteMarker(page.subjectInventoryTracker().inventoryLevels[0]);
  expect([titles(), tracker.inventoryLevels]).toEqual([['full'], [full]]);
});

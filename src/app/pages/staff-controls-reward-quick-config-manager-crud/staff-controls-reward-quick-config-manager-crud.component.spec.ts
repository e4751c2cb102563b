import { BOOKABLE } from '../../../records/bookable';
import { FORM } from '../../../records/form';
import { settled, showPage } from '../../testing';
import { StaffControlsRewardQuickConfigManagerCrudComponent } from './staff-controls-reward-quick-config-manager-crud.component';
import { StaffControlsRewardQuickConfigManagerCrudModule } from './staff-controls-reward-quick-config-manager-crud.module';

test('a rule is narrowed to what the chosen record has, and forms of objects are none that customers submit', async () => {
  const workshop = { type: 'event', eventOptions: { bookableItems: [{ id: 'half', name: 'student' }] } };
  const { page } = await showPage(
    StaffControlsRewardQuickConfigManagerCrudModule,
    StaffControlsRewardQuickConfigManagerCrudComponent,
    {},
    {
      [`${BOOKABLE.path}/workshop`]: { ...workshop, name: 'workshop' },
      [`${BOOKABLE.path}/run`]: { type: 'recurring', name: 'run' },
      [`${FORM.path}/health`]: { name: 'health' },
      [`${FORM.path}/dogs`]: { name: 'dogs', object: true },
    },
    { roles: ['staff', 'developer'] },
  );
  const rule = page.subjectRewardConfig();
  page.chooseType(rule, 'earner');
  await page.chooseKind(rule, 'bookable');
  page.chooseAsset(rule, 'workshop');
  page.chooseSubAsset(rule, 'half');
  expect([rule, page.last]).toMatchObject([{ selectedSubAssetId: 'half', selectedSubAssetName: 'student' }, 5]);
  page.chooseAsset(rule, 'run');
  expect([rule, page.last]).toMatchObject([{ selectedAssetName: 'run', selectedSubAssetId: null, selectedSubAssetName: null }, 4]);

  await page.chooseKind(rule, 'form');
  await settled();
  expect(page.assets).toEqual([{ value: 'health', label: 'health' }]);
});

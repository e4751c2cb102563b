import { BOOKABLE, newWeeklyRule } from '../../../records/bookable';
import { type MergeField, newAsset } from '../../../records/maker-asset';
import { SUBSCRIBABLE } from '../../../records/subscribable';
import { showPage } from '../../testing';
import { WizardPackageInspectorPageModule } from './wizard-package-inspector.module';
import { WizardPackageInspectorPage } from './wizard-package-inspector.page';

const place = { appOriginId: 'other', description: null, method: 'add', setValue: null, image: '', latestUpdate: new Date(0) } as const;
const field = (key: string): MergeField => ({ name: key, description: '', mandatory: false, key, type: 'string', value: null });

const inspect = async (type: string, path: string, asset: object, answers = {}) => {
  const zuvoAsset = newAsset({ ...place, name: 'It', type, firestorePath: path, assetId: 'it', asset });
  const inputs = { zuvoAsset };
  return { zuvoAsset, ...(await showPage(WizardPackageInspectorPageModule, WizardPackageInspectorPage, {}, {}, { inputs, answers })) };
};

test('a price is taken over whole and can be cleared', async () => {
  const { page, zuvoAsset, text } = await inspect('subscribable', SUBSCRIBABLE.path, {});
  zuvoAsset.mergeFields = [field('title'), field('description')];
  page.subjectSubscribableConfig = { price: 0, interval: 'year' };
  page.addSubscribableConfig();
  expect(zuvoAsset.subscribableConfig).toBeNull();
  page.subjectSubscribableConfig.price = 10;
  page.addSubscribableConfig();
  expect(text()).toContain('Will setup as $10/year');
  zuvoAsset.mergeFields[0].value = 'Pass';
  expect([page.mergesConfigured(), page.isConfigured(zuvoAsset)]).toEqual([true, false]);
  zuvoAsset.mergeFields[1].value = 'For all';
  expect(page.isConfigured(zuvoAsset)).toBe(true);
  page.clearSubscribableConfig();
  expect([page.subjectSubscribableConfig, page.isConfigured(zuvoAsset)]).toEqual([{ price: null, interval: 'week' }, false]);
});

test('a class needs at least one time a week', async () => {
  const rule = { ...newWeeklyRule(), id: 'r', name: 'Boxing', startTime: '18:0' };
  for (const day of [1, 3, 5]) rule.days[day].selected = true;
  const answers: Record<string, unknown> = { WizardInspectorHelperComponent: { role: 'add', data: rule } };
  const { page, zuvoAsset, text } = await inspect('bookable', BOOKABLE.path, { type: 'recurring' }, answers);
  Reflect.deleteProperty(zuvoAsset, 'bookableConfigs');
  await page.presentPopover(new Event('click'));
  expect(text()).toContain('Boxing 18:0mo,we,fr,');
  delete answers['WizardInspectorHelperComponent'];
  await page.presentPopover(new Event('click'));
  expect([zuvoAsset.bookableConfigs, page.isConfigured(zuvoAsset)]).toEqual([[rule], true]);
  page.removeBookableConifg(0);
  expect(text()).toContain('You must add at least 1 class recurrance.');
  expect(page.isConfigured(zuvoAsset)).toBe(false);
});

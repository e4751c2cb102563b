import { FORM } from '../../../records/form';
import { showPage } from '../../testing';
import { ChartCreatorPageModule } from './chart-creator.module';
import { ChartCreatorPage } from './chart-creator.page';

test('begins with the record that it was opened for, and writes the texts while they are hidden', async () => {
  const query = { datasetId: 'squats', datasetName: 'Squats', datasetType: 'form', simpleMode: 'true' };
  const forms = { [`${FORM.path}/squats`]: { name: 'Squats' }, [`${FORM.path}/bests`]: { name: 'Bests', object: true } };
  const { page, text } = await showPage(ChartCreatorPageModule, ChartCreatorPage, {}, forms, {
    query,
    roles: ['staff'],
    answers: { 'Add data': 'Form' },
  });
  const link =
    '/chart?heading=Squats Form&message=Chart with submissions per week over the last 90 days. &dataset=form:squats&type=line&timeframe=90&interval=week';
  expect([page.returnUrl, text().includes('Information')]).toEqual([link, false]);
  page.goal = 3;
  page.autoRefresh();
  expect(page.returnUrl).toContain('days.  Goal of 3 per week.&goal=3&dataset');
  page.simpleMode = false;
  page.goal = null;
  page.autoRefresh();
  expect(page.message).toContain('Goal of 3');
  await page.addHandler();
  expect(page.datasets.map(({ id }) => id)).toEqual(['squats', 'squats']);
});

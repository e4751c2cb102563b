import { environment } from '../../../environments/environment';
import { appIndexPath, submissionsPath } from '../../../records/maker-app';
import { settled, showPage } from '../../testing';
import { StaffControlsPageModule } from './staff-controls.module';
import { StaffControlsPage } from './staff-controls.page';

test('the apps for the stores are offered until somebody has asked for them, and only then it says so', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const { page, maker, database, said } = await showPage(StaffControlsPageModule, StaffControlsPage);
  const offered = () => page.staffControlRows.flat().some(({ name }) => name === 'BUILD');
  vi.advanceTimersByTime(4000);
  await page.submitApp();
  expect([offered(), said]).toEqual([false, [expect.stringContaining('does not know this app')]]); // there is no record of it

  const index = appIndexPath(environment.zuvoId);
  await maker.replace(index, { submitted: false, email: 'a@b.c', uid: 'u' });
  await page['zuvo'].getDetails();
  page['offerBuild']();
  expect(offered()).toBe(true);
  await page.submitApp();
  await settled();
  expect([offered(), said.at(-1)]).toEqual([false, expect.stringContaining('apps are now building')]);
  expect(maker.read(index)).toMatchObject({ submitted: true });
  expect(database.readList(submissionsPath(environment.zuvoId))).toHaveLength(1);
  vi.useRealTimers();
});

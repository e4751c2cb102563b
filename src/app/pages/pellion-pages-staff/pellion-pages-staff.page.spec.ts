import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { newMenuEntry, THEME } from '../../../records/theme';
import { userPath } from '../../../records/user';
import { settled, showPage } from '../../testing';
import { PellionPagesStaffPageModule } from './pellion-pages-staff.module';
import { PellionPagesStaffPage } from './pellion-pages-staff.page';

const HOURS = { title: 'Hours', route: '/hours', icon: 'time' };
const answers = { PellionRouteWizardPage: { role: 'add', data: [HOURS] } };
const stored = {
  [userPath('anna')]: { activeLocation: 'fitzroy' },
  [staffDisplayPath('fitzroy')]: blankStaffDisplay(),
  [THEME.path]: THEME.blank(),
};

test.each([
  ['/pages/manager/staff', staffDisplayPath('fitzroy'), 'staffPages', { newCustomers: 1 }, 'for your staff'],
  ['/pages/manager/screenshots', THEME.path, 'appstoreScreenshots', { homepage: '/hours' }, 'you do not have to select'],
])('links picked at %s outlive other changes of their record, and leave those alone', async (url, path, field, meanwhile, none) => {
  const { page, text, said, database } = await showPage(PellionPagesStaffPageModule, PellionPagesStaffPage, {}, stored, { url, answers });
  expect(text()).toContain(none);
  await page.addPage();
  await database.update(path, meanwhile);
  await settled();
  await page.save();
  expect([database.read(path), said]).toMatchObject([{ ...meanwhile, [field]: [HOURS] }, ['Saved: Saved display preferences']]);
});

test('whoever has only looked at a link, which its editor completes, has nothing to save', async () => {
  const links = { ...stored, [THEME.path]: { ...THEME.blank(), appstoreScreenshots: [HOURS] } };
  const { page } = await showPage(PellionPagesStaffPageModule, PellionPagesStaffPage, {}, links, { url: '/pages/manager/screenshots' });
  Object.assign(page.links[0], newMenuEntry(page.links[0]));
  expect(page.settings.changed).toBe(false);
});

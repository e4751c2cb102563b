import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { THEME } from '../../../records/theme';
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

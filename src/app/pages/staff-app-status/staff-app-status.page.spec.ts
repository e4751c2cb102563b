import { type AppIndexRecord } from '../../../records/maker-app';
import { settled, showPage } from '../../testing';
import { StaffAppStatusPageModule } from './staff-app-status.module';
import { StaffAppStatusPage } from './staff-app-status.page';

const waiting = 'status: "setup prior to deployment"';
const config = { appName: 'fit', appstoreId: '7', appId: 'com.fit', firebasePid: 'fit-club' };

test.each<[string, Partial<AppIndexRecord>, string, string[]]>([
  ['is not asked for yet', {}, `Build iOS & Android Android ${waiting} iOS ${waiting}`, ['Web']],
  [
    'is in one store',
    { submitted: true, androidDeployed: true, iosBuildPendingRelease: true },
    `Android version: 3 status: "no issues" iOS ${waiting}`,
    ['Web', 'Android'],
  ],
  [
    'has a version under review',
    { submitted: true, iosDeployed: true, iosBuildPendingRelease: true },
    `Android ${waiting} iOS version: 3 status: "version under appstore review"`,
    ['Web', 'iOS'],
  ],
])('tells of an app that %s', async (_, index, health, links) => {
  const { page, text } = await showPage(StaffAppStatusPageModule, StaffAppStatusPage);
  page.zuvo.appIndexObject = { id: 'app', version: '3', ...index } as AppIndexRecord;
  page.zuvo.appDisplayConfigObject = config;
  page.zuvo.playstoreLink = 'https://play.example';
  await settled();
  const words = (said: string) => said.replace(/\s/g, '');
  expect(words(text())).toContain(words(health));
  expect(page.addresses.map(({ name }) => name)).toEqual(links);
});

import { APP_LINK, type AppLinkRecord } from '../../../records/app-link';
import { showPage } from '../../testing';
import { ApplinkManagerPageModule } from './applink-manager.module';
import { ApplinkManagerPage } from './applink-manager.page';

test('an address is free while no other app of the maker has it', async () => {
  const { page, maker, said, text } = await showPage(ApplinkManagerPageModule, ApplinkManagerPage, {}, {}, { roles: ['staff'] });
  await maker.replace('links/other', { ...APP_LINK.blank(), linkId: 'fit', uid: 'another app' });
  Object.assign(page.newLink, { linkId: 'fit', description: 'Our app', mode: 'platformauto' });
  await page.addLink();
  expect(said).toEqual(['Not Available: Your proposed link is already taken. Please try another.']);
  expect(page.newLink).toMatchObject({ linkId: null, description: 'Our app', mode: 'platformauto' });

  page.newLink.linkId = 'Fit';
  await page.addLink();
  expect(page.newLink).toMatchObject({ linkId: null, description: null, mode: 'indexredirect' });
  expect(text()).toContain('/Fit platformauto');
  const [link] = maker.readList<AppLinkRecord>('links').filter(({ linkId }) => linkId === 'Fit');
  expect(page.zuvo.zuvoraLink).toMatch(/\/Fit$/);
  await page.deleteLink(link.id);
  expect(text()).toContain('None');
  expect([page.zuvo.link, page.zuvo.zuvoraLink]).toEqual([null, null]);
  expect(maker.read('links/other')).not.toBeNull();
  page.zuvo.loadingLinks = true; // as before they have arrived
  expect(text()).not.toContain('None');
});

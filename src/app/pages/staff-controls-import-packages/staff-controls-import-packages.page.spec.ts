import { newPackage, PACKAGES, type PlatformPackage } from '../../../records/maker-package';
import { moveItem } from '../../components/sortable/sortable.component';
import { settled, showPage } from '../../testing';
import { StaffControlsImportPackagesPageModule } from './staff-controls-import-packages.module';
import { StaffControlsImportPackagesPage } from './staff-controls-import-packages.page';

test('packages of one industry change places among themselves, the others keep theirs', async () => {
  const { page, maker } = await showPage(StaffControlsImportPackagesPageModule, StaffControlsImportPackagesPage);
  const offers = { a: 'food', b: 'sport', c: 'food', d: 'food' };
  for (const [index, [id, industry]] of Object.entries(offers).entries()) {
    const offer = newPackage({ ids: [], name: id, industry, type: null, image: '', appOriginId: '' });
    await maker.replace(`${PACKAGES}/${id}`, { ...offer, index });
  }
  await maker.replace(`${PACKAGES}/forged`, { ids: null, name: {}, industry: 'sport', index: 9 });
  await page.zuvo.getPackages();
  expect(page.zuvo.allPackageIndustries).toEqual(['food', 'sport']);

  page.packageIndustryFilter = 'food';
  const shown = page.returnRelevantPackages();
  moveItem(shown, 0, 2);
  page.reorderPackages(shown);
  await page.saveReorder();
  await settled();
  const stored = maker.readList<PlatformPackage>(PACKAGES, { orderBy: ['index'] });
  expect([stored.map(({ id }) => id).join(), page.showSaveReorder]).toEqual(['c,b,d,a,forged', false]);
});

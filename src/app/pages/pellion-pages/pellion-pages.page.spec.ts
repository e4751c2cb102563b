import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { CUSTOM_PAGE } from '../../../records/custom-page';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { type MenuEntry, newHomepageRule, newMenuEntry, THEME } from '../../../records/theme';
import { userPath } from '../../../records/user';
import { ThemeService } from '../../services/theme/theme.service';
import { type Options, settled, showPage } from '../../testing';
import { FeatureLinksComponent } from './feature-links.component';
import { PellionPagesPageModule } from './pellion-pages.module';
import { PellionPagesPage } from './pellion-pages.page';

const link = (title: string, more: Partial<MenuEntry> = {}) => newMenuEntry({ title, route: `/${title}`, ...more });
const SHOP = link('shop', { dropdownOpen: true, dropdownPages: [link('shoes'), link('bags')] });

async function arrange(mode: string, answers: Options['answers'] = {}, stored: object = {}) {
  const records = {
    [THEME.path]: { ...THEME.blank(), pages: [SHOP, link('book'), link('news', { dropdownOpen: true })], homepage: '/home', ...stored },
    [userPath('anna')]: { activeLocation: 'fitzroy' },
    [staffDisplayPath('fitzroy')]: { ...blankStaffDisplay(), setupFeatures: true },
  };
  const scene = await showPage(PellionPagesPageModule, PellionPagesPage, {}, records, { roles: ['staff'], query: { mode }, answers });
  return { ...scene, theme: TestBed.inject(ThemeService), stored: () => scene.database.read(THEME.path) };
}

test('links that are picked stand last in the list of the mode, and are stored on saving', async () => {
  const picked = [{ title: 'Hours', route: '/hours', icon: 'time' }];
  const { page, theme, text, said, stored, database } = await arrange('tabs', { PellionRouteWizardPage: { role: 'add', data: picked } });
  expect(text()).toContain('There are currently no "Tabs"');
  await page.addPage();
  await page.addPage();
  expect([theme.tabs.map(({ route }) => route), page.displayTabbarHeler, page.changed]).toEqual([['/hours', '/hours'], true, true]);
  await page.save();
  await settled();
  expect([stored(), said, page.changed]).toMatchObject([{ tabs: [picked[0], picked[0]] }, ['Saved: The tabs have been updated'], false]);
  expect(database.read(staffDisplayPath('fitzroy'))).toMatchObject({ setupFeatures: false });
});

test('an entry that was picked, and has no list of its own yet, opens and takes links', async () => {
  const [picked, inner] = ['hours', 'map'].map((title) => ({ title, route: `/${title}`, icon: 'time' }));
  const answers = { PellionRouteWizardPage: { role: 'add', data: [inner] } };
  const { theme, text, element } = await arrange('features', answers, { pages: [{ ...picked, dropdownOpen: true }] });
  expect(text()).toContain('hours');
  element.querySelector<HTMLElement>('app-dropdown-links ion-button')!.click();
  await settled();
  expect([theme.pages[0].dropdownPages, theme.changed('features')]).toEqual([[inner], true]);
});

test('an entry moves into every open one, and a link out of its entry to the end of the menu', async () => {
  const { theme } = await arrange('features');
  const menu = TestBed.createComponent(FeatureLinksComponent).componentInstance;
  menu.moveToSubroute(1);
  menu.subpageToPage(theme.pages[0], 0);
  const tree = theme.pages.map(({ title, dropdownPages }) => [title, dropdownPages.map((inner) => inner.title)]);
  expect(tree).toEqual([
    ['shop', ['bags', 'book']],
    ['news', ['book']],
    ['shoes', []],
  ]);
  expect(theme.changed('features')).toBe(true);
});

test('a link becomes the home page of everybody at once, or of some when the rules are saved', async () => {
  const rule = { ...newHomepageRule(), route: '/book', mode: 'authenticated', group: 'members' };
  const answers: Options['answers'] = { 'Homepage!': 'Default', PellionPagesHomepagePage: { role: 'add', data: rule } };
  const { page, stored, world, text } = await arrange('features', answers);
  await page.makeHomepage(link('news'));
  expect([stored(), page.title()]).toMatchObject([{ homepage: '/news', homepages: [] }, 'Homepages']);
  answers['Homepage!'] = 'Custom';
  await page.makeHomepage(link('book'));
  expect([world.opened.at(-1)?.inputs, stored()]).toMatchObject([{ route: '/book' }, { homepages: [] }]);
  expect(text()).toContain('/bookauthenticated');
  await page.save();
  expect(stored()).toMatchObject({ homepage: '/news', homepages: [rule] });
});

test.each([
  ['book/yoga', null, false],
  ['/bok/yoga', null, true],
  ['/pages/welcome', null, false],
  ['/pages/welcom', null, true],
  ['/home', null, true],
  ['', 'staff', true],
  ['/controls', 'staff', false],
  ['/controls', null, true], // a rule without a group goes before the homepage, for customers too
])('who lets begin at "%s" the group %s is told that somebody gets no further: %s', async (route, group, told) => {
  const { page, theme, said, database } = await arrange('homepages');
  await database.replace(`${CUSTOM_PAGE.path}/welcome`, { title: 'Welcome' });
  const pages = ['home', 'book/:id', 'pages/:pid'].map((path) => ({ path, children: [] }));
  TestBed.inject(Router).resetConfig([...pages, { path: 'controls', data: { access: 'staff' }, children: [] }]);
  Object.assign(theme, { homepage: '/book/yoga', homepages: [{ ...newHomepageRule(), mode: 'authenticated', route, group }] });
  await page.save();
  expect(said.join().includes('may get no further')).toBe(told);
});

import { TestBed } from '@angular/core/testing';

import type { CustomPage } from '../../../records/custom-page';
import { newMarkdownItem, type PageScript } from '../../../records/markdown-item';
import { THEME } from '../../../records/theme';
import type { Role } from '../../../records/user';
import { ThemeService } from '../../services/theme/theme.service';
import { type Scene, settled, showPage } from '../../testing';
import { PagesManagerPageModule } from './pages-manager.module';
import { PagesManagerPage } from './pages-manager.page';

const script = (inline: string): PageScript => ({ inline, attributes: [] });
const show = (stored: Record<string, object>, roles: Role[]) => showPage(PagesManagerPageModule, PagesManagerPage, {}, stored, { roles });
/** What the save button of the open editor does. */
const save = ({ world }: Scene, page: CustomPage) => (world.opened.at(-1)?.inputs['store'] as (page: CustomPage) => Promise<void>)(page);

test.each<[string, Role[], PageScript[]]>([
  ['a developer changes the scripts of a page', ['staff', 'developer'], [script('edited')]],
  ['a save by staff keeps those that are stored by then', ['staff'], [script('newer')]],
])('%s', async (_, roles, scripts) => {
  const edited = newMarkdownItem({ id: 'a', title: 'edited', scripts: [script('edited')] });
  const scene = await show({ 'pages/a': newMarkdownItem({ title: 'old', index: 2 }) }, roles);
  const { page, database } = scene;
  await page.editMarkdown(page.list.shown[0]);
  await database.replace('pages/a', newMarkdownItem({ title: 'old', scripts: [script('newer')] }));
  await save(scene, edited);
  expect(database.read('pages/a')).toMatchObject({ title: 'edited', index: 99, scripts });
});

test('a page added by staff has no scripts, and a double tap adds one; pages without a place stand last', async () => {
  const stored = {
    'pages/a': { title: 'imported' },
    'pages/b': newMarkdownItem({ index: 1 }),
    'pages/c': newMarkdownItem({ title: 'first', index: 0 }),
  };
  const scene = await show(stored, ['staff']);
  expect(scene.text()).toMatch(/First.*No Title.*Imported/);
  await scene.page.editMarkdown();
  const page = newMarkdownItem({ title: 'added', scripts: [script('smuggled')] });
  await Promise.all([save(scene, page), save(scene, page)]);
  const added = scene.database.readList<CustomPage>('pages').filter(({ title }) => title === 'added');
  expect(added).toMatchObject([{ scripts: [], index: 99 }]);
});

test('the address of a page can be taken along, and the start can wait for the pages', async () => {
  const { page, said, database } = await show({ 'pages/a': newMarkdownItem({ title: 'menu' }), [THEME.path]: THEME.blank() }, [
    'developer',
  ]);
  page.addToClipboard(page.list.shown[0]);
  await page.toggleThemePreloadPages();
  await settled();
  const theme = TestBed.inject(ThemeService);
  expect([theme.routeClipboard, theme.preloadPages]).toEqual(['/pages/a', true]);
  expect(database.read(THEME.path)).toMatchObject({ preloadPages: true, homepage: '/checkout' });
  expect(said).toEqual(["Added 'menu' page to route clipboard", expect.stringMatching(/^Preload Acvtive: Preloading pages/)]);
});

test('staff read it before they delete the page that the app opens with', async () => {
  const theme = { ...THEME.blank(), homepage: 'pages/a' };
  const { page, said } = await show(
    { 'pages/a': newMarkdownItem({ index: 0 }), 'pages/b': newMarkdownItem({ index: 1 }), [THEME.path]: theme },
    ['staff'],
  );
  for (const stored of [...page.list.shown]) await page.delete(stored);
  expect(said).toEqual([expect.stringContaining('The app opens with it'), 'Are you sure you want to delete this page?']);
});

import { TestBed } from '@angular/core/testing';

import { BUILT_IN_THEME, type MenuEntry, newMenuEntry, THEME, THEME_IMAGES } from '../../../records/theme';
import { setScene, settled } from '../../testing';
import { OWN_SOURCE } from '../database/database.service';
import { ThemeService } from './theme.service';

const shown = (property: string) => document.documentElement.style.getPropertyValue(property);
const withTheme = (change: object) => ({
  ...THEME.blank(),
  theme: { ...BUILT_IN_THEME, ...change },
});

async function start(stored: Record<string, object> = {}) {
  const scene = await setScene(stored);
  const theme = TestBed.inject(ThemeService);
  await theme.loadThemeInInitializer();
  return { theme, ...scene };
}

test('without a record the app starts with the built-in look', async () => {
  const { theme } = await start();
  expect([shown('--fontname'), shown('--navbarctrlbtn'), theme.pages, theme.homepage]).toEqual([
    'Indie Flower',
    '#AEAEAE',
    [],
    '/checkout',
  ]);
  expect(['tabs', 'images', 'homepages', 'theme', 'other'].map((section) => theme.changed(section))).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
  theme.discardImageChanges();
  expect(theme.images).toEqual({ navbarlogo: '', signinlogo: '', inappicon: '' });
});

test('a change from elsewhere is drawn at once, under what is still being edited', async () => {
  const { theme, database } = await start({ [THEME.path]: withTheme({}), [THEME_IMAGES.path]: { images: { inappicon: '/icon.png' } } });
  theme.setTheme((theme.redefinedVariables = { navbarbackground: '#123456' }));
  const pages = [newMenuEntry({ title: 'Shop', dropdownPages: [newMenuEntry({ title: 'Bags', route: '/bags' })] })];
  await database.replace(THEME.path, {
    ...withTheme({ navbarbackground: '#ffffff', itemborder: '#ff0000', booleansplitdisabled: true }),
    pages,
  });
  await settled();
  expect([shown('--navbarbackground'), shown('--itemborder'), theme.splitDisabled]).toEqual(['#123456', '#ff0000', true]);
  expect(theme.returnPageFromFeaturesArray('/bags')?.title).toBe('Bags');
  expect(theme.returnPageFromFeaturesArray('/bags?size=s')).toBeUndefined();
  expect([theme.changed('theme'), theme.changed('features'), theme.returnGridNumber('lg')]).toEqual([true, false, 2]);
  theme.discardThemeChanges();
  expect(shown('--navbarbackground')).toBe('#ffffff');
});

test.each([
  ['/chart?heading=My runs (5 km)/week&goal=3', '/chart?heading=My%20runs%20(5%20km)%2Fweek&goal=3'],
  ['/chart?heading=My%20runs', '/chart?heading=My%20runs'],
  ['/chart?heading=100% Größe', '/chart?heading=100%25%20Gr%C3%B6%C3%9Fe'],
  ['/menü', '/men%C3%BC'],
])('a page is known by its link as staff wrote it: %s', async (route, address) => {
  const pages = ['', '/chart?heading=Other', route].map((link) => newMenuEntry({ title: link, route: link }));
  const { theme } = await start({ [THEME.path]: { ...withTheme({}), pages } });
  theme.homeRoute = route;
  expect([theme.returnPageFromFeaturesArray(address)?.title, theme.isHome(address), theme.isHome('/')]).toEqual([route, true, false]);
});

const names = (links: MenuEntry[]) => links.map(({ title }) => title).join('');
const menu = (titles: string) => [...titles].map((title) => newMenuEntry({ title, route: `/${title}` }));

test('what is being arranged outlives a change from elsewhere, and a refusal', async () => {
  const { theme, database } = await start({ [THEME.path]: { ...withTheme({}), pages: menu('ab'), utilities: menu('x') } });
  theme.pages.reverse();
  await database.merge(THEME.path, { pages: menu('abc'), utilities: menu('xy') });
  await settled();
  expect([names(theme.pages), names(theme.utilities), theme.changed('features'), theme.changed('utilities')]).toEqual([
    'bca', // a colleague's new link among them
    'xy',
    true,
    false,
  ]);

  // The SDK shows a write at once, and takes it back when it is refused.
  TestBed.inject(OWN_SOURCE).commit = async () => {
    await database.merge(THEME.path, { pages: menu('bca') });
    await settled();
    await database.merge(THEME.path, { pages: menu('abc') });
    throw new Error('refused');
  };
  await expect(theme.saveNavigation({ pages: theme.pages })).rejects.toThrow('refused');
  await settled();
  expect([names(theme.pages), theme.changed('features')]).toEqual(['bca', true]);
});

test('after saving one list all are shown as they are stored', async () => {
  const { theme, database } = await start({ [THEME.path]: { ...withTheme({}), pages: menu('ab'), utilities: menu('xy') } });
  theme.pages[0].title = 'A';
  theme.markChanged('features');
  theme.utilities.pop();
  await theme.saveNavigation({ utilities: theme.utilities });
  expect([names(theme.pages), names(theme.utilities), theme.changed('features'), theme.changed('utilities')]).toEqual([
    'ab',
    'x',
    false,
    false,
  ]);
  expect(database.read(THEME.path)).toMatchObject({ pages: [{ title: 'a' }, { title: 'b' }], utilities: [{ title: 'x' }] });
});

test('a new picture stays chosen when a colleague stores another one', async () => {
  const { theme, database } = await start({ [THEME_IMAGES.path]: { images: { inappicon: '/icon.png' } } });
  theme.images = { ...theme.images, navbarlogo: null };
  await database.replace(THEME_IMAGES.path, { images: { inappicon: '/new.png', navbarlogo: '/logo.png' } });
  await settled();
  expect(theme.images).toEqual({ navbarlogo: null, signinlogo: '', inappicon: '/new.png' });
  await theme.saveImageChanges();
  await settled();
  expect([theme.changed('images'), database.read(THEME_IMAGES.path)]).toMatchObject([false, { images: { navbarlogo: null } }]);
});

test('a change of the look leaves the menus out of the small frame of a phone', async () => {
  const { theme, database } = await start({ [THEME.path]: withTheme({}) });
  expect(theme.splitDisabled).toBe(false);
  Object.assign(theme, { emulatePhone: true, splitDisabled: true });
  await database.replace(THEME.path, withTheme({ itemborder: '#ff0000' }));
  await settled();
  expect([shown('--itemborder'), theme.splitDisabled]).toEqual(['#ff0000', true]);
});

test('saving keeps what was changed again meanwhile', async () => {
  const { theme, database } = await start({ [THEME.path]: withTheme({}) });
  theme.redefinedVariables = { navbaricons: '#111111', itemborder: '#222222' };
  const saving = theme.saveThemeChanges();
  theme.redefinedVariables = { ...theme.redefinedVariables, itemborder: '#333333' };
  await saving;
  expect(theme.redefinedVariables).toEqual({ itemborder: '#333333' });
  expect(database.read(THEME.path)).toMatchObject({ homepage: '/checkout', theme: { navbaricons: '#111111', itemborder: '#222222' } });
});

test('a quick theme takes the place of every pending change; an unknown one changes nothing', async () => {
  const { theme } = await start({ [THEME.path]: withTheme({ booleanheadingbarhidden: true }) });
  theme.redefinedVariables = { itempadding: '40px' };
  await theme.applyQuickTheme('rainbow', '#00b400');
  expect(theme.redefinedVariables).toEqual({ itempadding: '40px' });
  await theme.applyQuickTheme('solid', '#00b400');
  expect(theme.redefinedVariables).toMatchObject({ itempadding: '4px', booleanheadingbarhidden: true });
  expect(shown('--contentbackground')).toBe('#00b400');
});

import { readdirSync, readFileSync } from 'node:fs';

import { TestBed } from '@angular/core/testing';

import { MENU_ASSETS } from '../records/menu-assets';
import { PAGE_TEMPLATES } from './pages/pellion-route-wizard/page-templates';
import { BUILD, CONTROL_GROUPS, CONTROLS } from './pages/staff-controls/control-tiles';
import { PAGES, routes } from './routes';
import { ThemeService } from './services/theme/theme.service';
import { setScene } from './testing';

/** The first route that takes an address, as the router tries them. */
const taken = (address: string) =>
  routes.find(({ path }) => {
    const [row, asked] = [path!.split('/'), address.split('/')];
    return path === '**' || (row.length === asked.length && row.every((part, index) => part.startsWith(':') || part === asked[index]));
  })?.path;

test('every address reaches its own page, whatever the order of the rows', () => {
  for (const { path } of PAGES) expect(taken(path.replace(/:/g, 'some-')), path).toBe(path);
  expect(new Set(PAGES.map(({ path }) => path)).size).toBe(PAGES.length);
  expect(['', 'Home', 'no/page', 'no/such/page/anywhere/here'].map(taken)).toEqual(['', '**', '**', '**']);
});

test('the start leads to the home page that is known, never back to itself', async () => {
  await setScene({});
  const start = routes.find(({ path }) => path === '')!.redirectTo as () => string;
  const begin = (home: string | null) => {
    TestBed.inject(ThemeService).homeRoute = home;
    return TestBed.runInInjectionContext(start);
  };
  expect(begin('/pages/welcome')).toBe('/pages/welcome');
  expect([null, '/', '/?from=mail'].map(begin)).toEqual(['/home', '/home', '/home']);
});

test('every link that staff can put into a menu opens a page', () => {
  const offered = PAGE_TEMPLATES.flatMap(({ link, records, staticPages = [] }) => [
    ...[link, ...staticPages].filter(({ nobase }) => !nobase).map(({ route }) => route),
    ...(records ? [`${link.subroute ?? link.route}/some`] : []),
  ]);
  const proposed = Object.values(MENU_ASSETS).flatMap(({ one, all, container }) => [
    `${one}some`,
    all,
    ...(container.one ? [`${container.one}some`, container.all] : []),
  ]);
  expect([...offered, ...proposed].filter((address) => taken(address.slice(1)) === '**')).toEqual([]);
});

test('every tile of the control centre opens a page that is for staff alone', () => {
  const tiles = [...CONTROLS, ...CONTROL_GROUPS.flatMap(({ rows }) => rows), [BUILD]].flat();
  for (const { name, route } of tiles) {
    const page = PAGES.find(({ path }) => path === taken(route.slice(1)));
    expect(['staff', 'manager'], `the page of the tile ${name}, ${route}`).toContain(page?.access ?? 'not in routes.ts');
    if (page?.path === 'controls/:control') expect(CONTROL_GROUPS.map(({ id }) => `/controls/${id}`)).toContain(route);
  }
});

test('whoever opens a page by its address finds a page behind its back button', () => {
  const groups = CONTROL_GROUPS.map(({ id }) => `controls/${id}`);
  const opens = (address: string) => groups.includes(address) || !['**', 'controls/:control'].includes(taken(address)!);
  const ways = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
    .filter((file) => /^(pages|components).*\.(html|ts)$/.test(file))
    .flatMap((file) => [...readFileSync(`src/app/${file}`, 'utf8').matchAll(/\bback(?:="|: ')\/?([^"']+)/g)].map(([, address]) => address));
  expect(ways.filter((address) => !opens(address))).toEqual([]);
});

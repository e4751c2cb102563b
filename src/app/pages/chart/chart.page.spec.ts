import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { customerNotesPath } from '../../../records/customer-note';
import { customerFormsPath } from '../../../records/form-submission';
import { NOTE_COLLECTION } from '../../../records/note-collection';
import { newMenuEntry, THEME } from '../../../records/theme';
import type { Role } from '../../../records/user';
import { showPage } from '../../testing';
import { ChartPageModule } from './chart.module';
import { ChartPage } from './chart.page';

const ago = (days: number) => new Date(Date.now() - days * 24 * 3600_000);
const filled = (uid: string, days: number) => ({
  [`${customerFormsPath(uid)}/${days}`]: { formId: 'log', submissionTime: ago(days), form: { name: `Log of ${uid}` } },
});
const stored = {
  ...filled('anna', 0),
  ...filled('anna', 2),
  ...filled('anna', 9),
  ...filled('bo', 1),
  [`${customerNotesPath('anna')}/a`]: { collection: 'goals', completedAt: ago(2) },
  [`${customerNotesPath('anna')}/b`]: { collection: 'goals', completedAt: null },
  [`${NOTE_COLLECTION.path}/goals`]: { name: 'Goals' },
};
const open = (query: Record<string, string>, roles: Role[] = []) => showPage(ChartPageModule, ChartPage, {}, stored, { query, roles });
const drawn = ({ chartDatasets }: ChartPage) => chartDatasets.map(({ label, values }) => `${label} ${values.join('')}`);

test('counts what somebody did in the last week, beside his goal', async () => {
  const { page, query, text } = await open({ heading: 'Mine', dataset: 'form:log', goal: '2.9' });
  expect([drawn(page), page.chartLabels.length]).toEqual([['Log of anna 00000101', 'Goal 22222222'], 8]);
  await query({ dataset: 'note:goals', chip: 'true' });
  expect(drawn(page)).toEqual(['Goals 00000100']);
  expect([text().includes('Mine'), text().includes('(1)')]).toEqual([false, true]);
});

test('is called as in the menu, also when another link follows on the same page', async () => {
  const links = ['My runs', 'My weights'].map((title) => newMenuEntry({ title, route: `/chart?heading=${title}` }));
  const options = { url: links[0].route, query: { heading: 'My runs' } };
  const { element, query } = await showPage(ChartPageModule, ChartPage, {}, { [THEME.path]: { ...THEME.blank(), pages: links } }, options);
  const title = () => element.querySelector('.headingbar')?.textContent.trim();
  expect([title(), !!element.querySelector('ion-menu-button')]).toEqual(['My Runs', true]);
  await TestBed.inject(Router).navigateByUrl(links[1].route);
  await query({ heading: 'My weights' });
  expect(title()).toBe('My Weights');
});

test.each<[what: string, link: Record<string, string>, roles: Role[], drawn: string[]]>([
  ['staff see the chart of a customer', { dataset: 'form:log', uid: 'bo' }, ['staff'], ['Log of bo 00000010']],
  ['a customer sees his own', { dataset: 'form:log', uid: 'bo' }, [], ['Log of anna 00000101']],
  ['an address that leads elsewhere names nobody', { dataset: 'form:log', uid: 'bo/forms/1' }, ['staff'], ['Form 00000000']],
  ['an unknown kind is passed over', { dataset: 'cake:log', interval: 'hour', timeframe: 'null' }, [], []],
])('%s', async (_, link, roles, expected) => {
  const { page } = await open(link, roles);
  expect([page.loading, drawn(page)]).toEqual([false, expected]);
});

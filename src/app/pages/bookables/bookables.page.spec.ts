import { TestBed } from '@angular/core/testing';

import { BOOKABLE, type Bookable } from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { LOCATION } from '../../../records/location';
import { THEME } from '../../../records/theme';
import { BookingService } from '../../services/booking/booking.service';
import { settled, showPage } from '../../testing';
import { BookableGroupPageModule } from '../bookable-group/bookable-group.module';
import { BookableGroupPage } from '../bookable-group/bookable-group.page';
import { BookablesPageModule } from './bookables.module';
import { BookablesPage } from './bookables.page';

const { eventOptions } = BOOKABLE.blank();
const bookable = (id: string, more: Partial<Bookable> = {}) => ({
  [`${BOOKABLE.path}/${id}`]: { name: id, availableAt: 'city', group: 'classes', ...more },
});
const stored = (display: string, group = {}) => ({
  [`${LOCATION.path}/city`]: LOCATION.blank(),
  [THEME.path]: { theme: { selectbookabledisplay: display } },
  [`${BOOKABLE_GROUP.path}/classes`]: { name: 'classes', ...group },
  ...bookable('yoga', { index: 2 }),
  ...bookable('closed', { index: 1, eventOptions: { ...eventOptions, full: true } }),
  ...bookable('massage', { index: 3, group: null }),
  ...bookable('elsewhere', { availableAt: 'hills' }),
  ...bookable('nowhere', { availableAt: '' }),
});

test.each([
  ['list', []],
  ['grid', ['/bookables/closed']],
])('a %s shows what is offered here; what staff have closed opens only from a tile', async (display, opened) => {
  const { page, element, went } = await showPage(BookablesPageModule, BookablesPage, {}, stored(display));
  const cards = [...element.querySelectorAll('.header')].map(({ textContent }) => textContent!.trim().toLowerCase());
  expect(cards).toEqual(['closed', 'yoga', 'massage']);
  const press = async (place: number) => {
    element.querySelectorAll<HTMLElement>('.tile, ion-item')[place].click();
    await settled();
  };
  await press(0);
  expect(went).toEqual(opened);
  await press(1);
  const { bookables, bookable } = TestBed.inject(BookingService);
  expect([went.at(-1), bookable?.id, bookables]).toEqual(['/bookables/yoga', 'yoga', page.bookables.records]);
});

test('a group shows its own, and leads to them under its own address', async () => {
  const { element, went } = await showPage(BookableGroupPageModule, BookableGroupPage, { gid: 'classes' }, stored('grid'));
  const tiles = element.querySelectorAll<HTMLElement>('.tile');
  tiles[1].click();
  await settled();
  expect([tiles.length, went]).toEqual([2, ['/groups/classes/yoga']]);
});

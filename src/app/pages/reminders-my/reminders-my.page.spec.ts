import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { newNote } from '../../../records/customer-note';
import { blankReminder, type Reminder, remindersPath } from '../../../records/reminder';
import { setScene, settled, showPage } from '../../testing';
import { ReminderDisplayPageModule } from '../reminder-display/reminder-display.module';
import { ReminderDisplayPage } from '../reminder-display/reminder-display.page';
import { RemindersMyPageModule } from './reminders-my.module';
import { RemindersMyPage } from './reminders-my.page';

const PATH = remindersPath('anna');
const weekly: Partial<Reminder> = { type: 'recurring', recurrance: { daily: false, weekly: 0, monthly: null, time: '22:0' } };
const noteIn = (collection: string) => ({
  ...weekly,
  noteTemplate: { ...newNote('customer', collection, new Date(0)), title: collection },
});
const stored = Object.fromEntries(
  Object.entries<Partial<Reminder>>({
    a: { title: 'Once', time: new Date(2027, 2, 1, 14, 5) },
    b: { ...weekly, title: 'Weekly' },
    c: { title: 'Gone', archived: true },
    d: noteIn('diary'),
    e: noteIn('goals'),
  }).map(([id, reminder]) => [`${PATH}/${id}`, { ...blankReminder('anna', 'user'), ...reminder }]),
);

test.each([
  ['/myreminders', {}, ['Once', 'Weekly'], '/addreminder/anna'],
  ['/myrecurringnotes', {}, ['diary', 'goals'], '/addnoterecurring/anna'],
  ['/myrecurringnotes/diary', { ncid: 'diary' }, ['diary'], '/addnoterecurring/anna/diary/ncid'],
])('%s lists its own, and adds to them', async (url, params, titles, add) => {
  await setScene(stored, {}, [RemindersMyPageModule], params);
  await TestBed.inject(Router).navigateByUrl(url);
  const fixture = TestBed.createComponent(RemindersMyPage);
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  const { activeReminders, addRoute, when } = fixture.componentInstance;
  expect([activeReminders?.map(({ title, noteTemplate }) => noteTemplate?.title ?? title), addRoute]).toEqual([titles, add]);
  expect(activeReminders?.map(when).at(-1)).toBe('recurring: weekly');
});

test('a changed text leaves what the server has counted meanwhile', async () => {
  const reminder = { ...stored[`${PATH}/b`], id: 'b' };
  const { page, database } = await showPage(ReminderDisplayPageModule, ReminderDisplayPage, {}, stored, { inputs: { reminder } });
  await database.update(`${PATH}/b`, { ranOccurances: 3 });
  page.draft()!.title = 'Changed';
  await page.edit();
  expect(database.read(`${PATH}/b`)).toMatchObject({ title: 'Changed', ranOccurances: 3 });
  await page.delete();
  expect(database.read(`${PATH}/b`)).toBeNull();
});

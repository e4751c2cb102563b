import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { customerNotesPath, newNote } from '../../../records/customer-note';
import { NOTE_COLLECTION } from '../../../records/note-collection';
import { type Reminder, remindersPath } from '../../../records/reminder';
import { type Options, settled, setScene } from '../../testing';
import { ReminderCrudPageModule } from './reminder-crud.module';
import { ReminderCrudPage } from './reminder-crud.page';

const note = { ...newNote('customer', 'diary', new Date(5)), id: 'n', title: 'My week', note: 'Good.', complete: true, reviews: 3 };
const stored = {
  'location/location/locations/north': { name: 'north', openingHoursTz: 'Australia/Perth' },
  [`${NOTE_COLLECTION.path}/diary`]: { ...NOTE_COLLECTION.blank(), name: 'Diary' },
  [`${NOTE_COLLECTION.path}/coach`]: { ...NOTE_COLLECTION.blank(), name: 'Coach', staff: true },
  [`${customerNotesPath('anna')}/n`]: note,
  'users/anna': { activeLocation: 'north' },
};

async function open(url: string, params: Record<string, string>, options: Options = {}) {
  const scene = await setScene(stored, options, [ReminderCrudPageModule], params);
  await TestBed.inject(Router).navigateByUrl(url);
  const fixture = TestBed.createComponent(ReminderCrudPage);
  fixture.autoDetectChanges();
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  const reminders = (uid: string) => scene.database.readList<Reminder>(remindersPath(uid));
  return { ...scene, reminders, page: fixture.componentInstance };
}

test('a reminder needs a title, and a day and a time to come again', async () => {
  const { page, reminders } = await open('/addreminder/ben', { uid: 'ben' });
  const { subjectReminder: reminder } = page;
  expect(page.allowed).toBe(false);
  reminder.title = 'Stretch';
  expect(page.allowed).toBe(true);
  await page.addReminder();
  expect(reminders('anna')).toMatchObject([{ type: 'single', time: page.min, uid: 'anna', addedBy: 'user', chosen: null }]);

  Object.assign(reminder, { type: 'recurring', runOccurances: page.wholeNumber('5') });
  page.recurranceMode = 'weekly';
  page.recurranceTime = '08:05';
  expect(page.allowed).toBe(false);
  page.weekday = 0;
  await page.addReminder();
  const weekly = reminders('anna').find(({ type }) => type === 'recurring');
  expect(weekly).toMatchObject({
    time: null,
    chosen: { repeat: 'weekly', day: 0, time: '08:05' },
    recurrance: { daily: false, monthly: null, time: weekly?.hhmmutc },
    runOccurances: 5,
    location: 'north',
    locationTimezone: 'Australia/Perth',
    noteTemplate: null,
  });
  expect(reminders('ben')).toEqual([]);
});

test('staff remind the customer in the address', async () => {
  const { page, database, reminders, went } = await open(
    '/controls/users/ben/addreminder',
    { uid: 'ben' },
    { roles: ['staff'], answers: { Phone: { phone: ' 0400 ' } } },
  );
  page.subjectReminder.title = 'Stretch';
  page.subjectReminder.sms = true;
  await database.replace('users/ben', { phone: '' }).then(settled);
  expect(page.lacksNumber).toBe(true);
  await page.addNumber().then(settled);
  expect([page.lacksNumber, database.read('users/ben')]).toMatchObject([false, { phone: '0400' }]);
  await page.addReminder();
  expect(went.at(-1)).toBe('/controls/users/ben'); // also without a page to go back to
  expect(reminders('ben')).toMatchObject([{ uid: 'ben', addedBy: 'staff', title: 'Stretch' }]);
});

test('a note comes again as it was written, not as it was worked on', async () => {
  const { page, reminders } = await open('/addnoterecurring/anna/n', { uid: 'anna', notetemplate: 'n' });
  expect(page.noteCollections.map(({ name }) => name)).toEqual(['Diary']);
  page.recurranceTime = '18:00';
  await page.addReminder();
  const noteTemplate = { ...note, id: null, addedAt: null, complete: false, reviews: 0 };
  expect(reminders('anna')).toMatchObject([{ push: false, type: 'recurring', noteTemplate }]);
});

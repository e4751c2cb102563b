import { READY_CHANNELS } from '../../../records/channels';
import { NOTIFICATION, type NotificationItem } from '../../../records/notification';
import { NOTIFICATION_PROGRAM } from '../../../records/notification-program';
import { showPage } from '../../testing';
import { NotificationCrudPageModule } from './notification-crud.module';
import { NotificationCrudPage } from './notification-crud.page';

const open = (nid: string, mode?: string, stored = {}) =>
  showPage(NotificationCrudPageModule, NotificationCrudPage, { nid }, stored, { roles: ['staff'], query: mode ? { mode } : {} });
const CHANNELS = { emailSetUp: true, email: true, smsSetUp: false, sms: false };

test('a notification goes out now, or at the time that was picked, in the way that its tile names', async () => {
  const { page, database, said, went, text, query } = await open('add', 'push', { [READY_CHANNELS]: CHANNELS });
  await query({ mode: 'email' }); // the composer of another tile was left open
  expect(text()).toMatch(/^Add Email Notification/);
  expect(text()).not.toContain('Send');
  Object.assign(page.editor.record, { title: 'Sauna', description: 'It is hot.' });
  expect(text()).toMatch(/Send$/);
  page.time = new Date('2027-03-01T07:05:00Z');
  expect(text()).toMatch(/Schedule$/);
  await page.editor.add();
  expect(database.readList<NotificationItem>(NOTIFICATION.path)).toMatchObject([
    { title: 'Sauna', push: false, email: true, sms: false, status: 'scheduled', scheduledTime: page.time, hhmmutc: '7:5', topic: 'all' },
  ]);
  expect([...said, ...went]).toEqual(['Add notficiation? It reaches one person.', '/notifications/manager']);
});

test('staff can write to those who have subscribed to a notification programme', async () => {
  const { page } = await open('add', 'push', { [`${NOTIFICATION_PROGRAM.path}/rides`]: { id: 'rides', name: 'night rides' } });
  expect(page.audiences).toContainEqual({ value: 'userGroup', label: 'User Group' });
  expect(page.joined).toMatchObject([{ id: 'rides', name: 'night rides' }]);
});

test.each<[string, Partial<NotificationItem>, string]>([
  ['push', { type: 'location', topic: 'north' }, '2 people'],
  ['sms', { type: 'location', topic: 'north' }, '2 people, if their profile has a phone number'],
  ['push', { type: 'location' }, 'nobody'],
  ['push', { type: 'lastActive' }, 'nobody'],
])('the question says how many a %s notification for %j reaches', async (mode, target, reached) => {
  const people = Object.fromEntries(['anna', 'ben'].map((name) => [`users/${name}`, { activeLocation: 'north' }]));
  const { page, said } = await open('add', mode, people);
  Object.assign(page.editor.record, { title: 'Sauna', description: 'It is hot.', ...target });
  await page.editor.add();
  expect(said).toContain(`Add notficiation? It reaches ${reached}.`);
});

test.each([
  ['push', /^Add Push NotificationNotificationTitleBody/],
  ['sms', /^Add Sms NotificationTo use your app for sms marketing/],
  ['email', /^Add Email NotificationNotificationTitleBody/],
  [undefined, /^Add NotificationPlatformsPushEmailNotification/],
])('opened for %s it offers only what is set up', async (mode, shown) => {
  const { text } = await open('add', mode, { [READY_CHANNELS]: CHANNELS });
  expect(text()).toMatch(shown);
});

test('a stored one keeps its time and its state when its text is changed', async () => {
  const sent = { ...NOTIFICATION.blank(), title: 'Sauna', description: 'Hot.', status: 'sent', date: new Date(0), sms: true };
  const { page, database } = await open('n', undefined, { [`${NOTIFICATION.path}/n`]: sent });
  page.editor.record.description = '';
  await page.editor.save();
  expect(database.read(`${NOTIFICATION.path}/n`)).toEqual({ ...sent, id: 'n', description: '' });
});

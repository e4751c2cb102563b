import { MAIL_SETTINGS, READY_CHANNELS, TEXT_SETTINGS } from '../../src/records/channels';
import { blankStatus, CHECKOUT_SETTINGS } from '../../src/records/checkout-settings';
import { customerNotesPath, newNote } from '../../src/records/customer-note';
import { LOCATION } from '../../src/records/location';
import { NOTE_COLLECTION } from '../../src/records/note-collection';
import { noticesPath } from '../../src/records/notice';
import { NOTIFICATION, type NotificationItem } from '../../src/records/notification';
import { staffNotices } from '../../src/records/notification-program';
import { blankReminder, type Reminder, remindersPath } from '../../src/records/reminder';
import { blankUser, membershipsPath, roleMembership } from '../../src/records/user';
import { HOUR } from '../../src/rules/duration';
import type { Message } from '../context';
import { startJobs } from './jobs';
import { business, time } from './testing';

async function open() {
  const context = business();
  const { own, clock } = context;
  const jobs = startJobs(context);
  await jobs.settled();
  for (const name of ['anna', 'ben'])
    await own.replace(`users/${name}`, { ...blankUser(name, `${name}@example.com`, time), firstName: name, activeLocation: 'north' });
  await own.update('users/ben', { phone: '0400', activeLocation: 'south' });
  await own.replace(MAIL_SETTINGS, { apiKey: 'secret', senderName: 'The studio', subjectPrefix: null });
  await own.replace(TEXT_SETTINGS, { accountSid: 'AC1' });
  await jobs.settled();
  const sent = () => own.readList<Message>('outbox', { orderBy: ['at'] }).map(({ kind, to, subject }) => `${kind} ${to} ${subject}`);
  const pass = async (hours: number) => {
    await jobs.settled(); // what was written before belongs to the time before
    clock.advance(hours * HOUR);
    await jobs.tick();
    await jobs.settled();
  };
  return { context, own, clock, jobs, sent, pass };
}

it('sends a notification once, at its time, to its audience and in its ways', async () => {
  const { own, clock, jobs, sent, pass, context } = await open();
  const send = (record: Partial<NotificationItem>) => own.add(NOTIFICATION.path, { ...NOTIFICATION.blank(), status: 'sent', ...record });
  const at = (hours: number) => new Date(+clock.now() + hours * HOUR);

  await send({ title: 'Now', type: 'location', topic: 'north', email: true, sms: true, description: 'Come in.', route: '/hours' });
  const later = await send({ title: 'Later', push: false, sms: true, status: 'scheduled', scheduledTime: at(5), date: at(-900) });
  for (const type of ['location', 'userGroup', 'lastActive', 'reward', 'content'] as const) await send({ title: 'Nobody', type });
  await jobs.settled();
  expect(sent()).toEqual(['push anna@example.com Now', 'mail anna@example.com Now']);
  const [, mail] = own.readList<Message>('outbox', { orderBy: ['at'] });
  expect(mail.body).toBe(`Hello Anna,\n\nCome in.\n\n${context.address}/#/hours\n\nThe studio`);

  await pass(4);
  expect(own.read(`${NOTIFICATION.path}/${later}`)).toMatchObject({ status: 'scheduled' });
  await pass(2);
  expect(sent().slice(2)).toEqual(['text +61400 Later']);
  expect(+clock.now() - +own.read<NotificationItem>(`${NOTIFICATION.path}/${later}`)!.date).toBeLessThan(HOUR);

  await own.update(`${NOTIFICATION.path}/${later}`, { status: 'scheduled' }); // saved by a form that is older than the sending
  await jobs.stop();
  await startJobs(context).stop();
  expect(own.read(`${NOTIFICATION.path}/${later}`)).toMatchObject({ status: 'sent' });
  expect(sent()).toHaveLength(3);
});

it('reaches everybody, whatever one of them has stored as his name', async () => {
  const { own, jobs, sent } = await open();
  await own.update('users/anna', { firstName: 'a'.repeat(2 ** 20 - 1000) });
  const news = { status: 'sent', title: 'Now', type: 'all', push: false, email: true, sms: true, description: 'b'.repeat(5000) };
  await own.add(NOTIFICATION.path, { ...NOTIFICATION.blank(), ...news });
  await jobs.stop();
  expect(sent()).toEqual(['mail anna@example.com Now', 'mail ben@example.com Now', 'text +61400 Now']);
});

it('reminds its owner as often as he wanted, and makes up for what it missed with one message', async () => {
  const { own, clock, jobs, sent, pass, context } = await open();
  const add = (record: Partial<Reminder>) => own.add(remindersPath('anna'), { ...blankReminder('ben', 'user'), ...record });
  await add({ title: 'Once', time: new Date(+clock.now() + HOUR) });
  await add({ title: 'Archived', time: new Date(+clock.now() + HOUR), archived: true });
  const hour = clock.now().getUTCHours();
  const recurrance = { daily: true, weekly: null, monthly: null, time: `${hour}:0` };
  const daily = await add({ title: 'Daily', type: 'recurring', recurrance, runOccurances: 2 });
  await own.replace(`${NOTE_COLLECTION.path}/diary`, { showDate: true });
  const noteTemplate = { ...newNote('customer', 'diary', time), title: 'Today' };
  await add({ push: false, type: 'recurring', recurrance, noteTemplate });
  await pass(2);
  expect(sent()).toEqual(['push anna@example.com Once']);

  await pass(24);
  await own.update(`${remindersPath('anna')}/${daily}`, { ranOccurances: 0 }); // saved by a form that is older than the run
  await jobs.stop();
  clock.advance(72 * HOUR);
  const again = startJobs(context);
  await again.settled();
  expect(sent().slice(1)).toEqual(Array(2).fill('push anna@example.com Daily'));
  clock.advance(24 * HOUR);
  await again.tick();
  await again.stop();
  expect(sent()).toHaveLength(3);
  expect(own.read(`${remindersPath('anna')}/${daily}`)).toMatchObject({ ranOccurances: 2 });
  const notes = own.readList<ReturnType<typeof newNote>>(customerNotesPath('anna'));
  expect(notes).toHaveLength(3);
  expect(new Set(notes.map(({ addedAt }) => Number(addedAt))).size).toBe(3);
});

it('repeats a note as one of the staff only if they have written it', async () => {
  const { own, clock, jobs, pass } = await open();
  const note = (title: string) => ({ ...newNote('staff', null, time), title });
  await own.add(customerNotesPath('ben'), note('Rest'));
  for (const title of ['Rest', 'Free for ever'])
    await own.add(remindersPath('ben'), { ...blankReminder('ben', 'user'), time: clock.now(), noteTemplate: note(title) });
  await pass(1);
  await jobs.stop();
  const notes = own.readList<ReturnType<typeof note>>(customerNotesPath('ben'), { orderBy: ['title'] });
  expect(notes.map(({ title, addedBy }) => `${title}: ${addedBy}`)).toEqual(['Free for ever: customer', 'Rest: staff', 'Rest: staff']);
});

it('sends only what can be read of a reminder, whatever its customer has stored', async () => {
  const { own, clock, jobs, sent, pass } = await open();
  const odd = { no: 'text' } as never;
  const soon = { time: new Date(+clock.now() + HOUR), sms: true };
  await own.update('users/ben', { phone: odd, firstName: odd });
  await own.add(remindersPath('ben'), { ...blankReminder('ben', 'user'), ...soon, title: odd });
  await own.add(remindersPath('ben'), {
    ...blankReminder('ben', 'user'),
    ...soon,
    title: 'Towel',
    message: odd,
    route: odd,
    noteTemplate: 'x' as never,
  });
  await pass(2);
  expect(own.readList(customerNotesPath('ben'))).toEqual([]);
  expect(sent()).toEqual(['push ben@example.com Towel']);
  expect(own.readList('outbox')).toMatchObject([{ body: 'Just a reminder.' }]);
  await own.add(remindersPath('ben'), { ...blankReminder('ben', 'user'), time: clock.now(), title: 'x'.repeat(900_000) });
  await pass(1);
  await jobs.stop();
  expect(sent()[1].length).toBeLessThan(250);
});

it('texts nobody without end, leads only into the app, and archives what was sent', async () => {
  const { own, clock, jobs, sent, pass } = await open();
  const reminder = { ...blankReminder('ben', 'user'), title: 'Call me', push: false, sms: true, route: 'https://elsewhere.test' };
  for (let minute = 1; minute <= 30; minute++)
    await own.add(remindersPath('ben'), { ...reminder, time: new Date(+clock.now() + minute * 60_000) });
  await pass(1);
  expect([sent().filter((line) => line.startsWith('text')).length, sent().length]).toEqual([10, 30]);
  expect(own.readList('outbox', { where: [['body', '!=', 'Just a reminder.']] })).toEqual([]);
  expect(own.readList(remindersPath('ben'), { where: [['archived', '==', false]] })).toEqual([]);

  await own.add(remindersPath('ben'), { ...reminder, time: new Date(+clock.now() + 24 * HOUR) });
  await pass(25);
  await jobs.stop();
  expect(sent().at(-1)).toBe('text +61400 Call me');
});

it('tells of a new order who works at its location and wants to hear of it', async () => {
  const { own, clock, jobs, sent } = await open();
  const notices = staffNotices('north');
  await own.replace(`${membershipsPath('anna')}/${notices.id}`, notices);
  await own.replace(`${membershipsPath('ben')}/${notices.id}`, notices); // has left the business
  await own.replace(`${membershipsPath('anna')}/staff`, roleMembership('staff'));
  const order = {
    firstName: 'eva',
    lastName: 'long',
    cart: [{ quantity: 2 }, { quantity: 0.5 }, { quantity: -5 }],
    location: 'north',
    time: clock.now(),
  };
  await own.replace('orders/1', order);
  await own.replace('orders/2', { ...order, location: 'south' });
  await own.replace('orders/3', { ...order, time: new Date(0) });
  await own.update('orders/1', { status: 'done' });
  await own.replace('users/eva', { ...blankUser('eva', 'eva@example.com', clock.now()), activeLocation: 'north' });
  await jobs.settled();
  expect(sent()).toEqual(['push anna@example.com New order']);
  await own.update('users/eva', { firstName: 'eva' }); // the app stores it a moment after the sign-up
  await jobs.stop();
  const bodies = own.readList<Message>('outbox', { orderBy: ['at'] }).map(({ body }) => body.split('\n')[0]);
  expect(bodies).toEqual(['Eva Long: 4 things', 'Eva']);
});

it('names the location to staff who may hear of several: the desk shows one at a time', async () => {
  const { own, clock, jobs, sent } = await open();
  const notices = staffNotices('north');
  await own.replace(`${membershipsPath('anna')}/${notices.id}`, notices);
  await own.replace(`${membershipsPath('anna')}/staff`, roleMembership('staff'));
  for (const id of ['north', 'south']) await own.replace(`${LOCATION.path}/${id}`, { ...LOCATION.blank(), id, name: `Kitchen ${id}` });
  await own.replace('orders/1', { firstName: 'eva', lastName: 'long', cart: [], location: 'north', time: clock.now() });
  await jobs.settled();
  await jobs.stop();
  expect(sent()).toEqual(['push anna@example.com New order, Kitchen north']);
});

it('tells a customer once of each status that has a message', async () => {
  const context = business();
  const { own } = context;
  const [packed, ready] = ['packed', 'ready'].map((name) => ({
    ...blankStatus(),
    name,
    notify: name === 'ready',
    notificationMessage: `It is ${name}.`,
  }));
  await own.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), orderStatus: [packed, ready] });
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  const jobs = startJobs(context);
  for (const id of [1, 2])
    await own.replace(`orders/${id}`, { uid: 'ben', status: id === 1 ? 'packed' : 'ready', cart: [], time: new Date(0) });
  await jobs.settled();
  for (const change of [{ status: 'ready' }, { paid: true }]) await own.update('orders/1', change);
  await jobs.stop();
  expect(own.readList(noticesPath('ben'))).toMatchObject([{ body: 'It is ready.', route: '/purchases' }]);
});

it('tells composers what is set up, and no key', async () => {
  const { own, jobs } = await open();
  await own.update(TEXT_SETTINGS, { accountSid: '' });
  await jobs.stop();
  expect(own.read(READY_CHANNELS)).toEqual({ id: 'ready', emailSetUp: true, smsSetUp: true, email: true, sms: false });
});

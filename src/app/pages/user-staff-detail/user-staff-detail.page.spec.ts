import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';

import { type CustomerNote, customerNotesPath, newNote } from '../../../records/customer-note';
import { customerOrdersPath } from '../../../records/order';
import { rewardCountsPath, rewardLogsPath, REWARD_PROGRAM } from '../../../records/reward-program';
import { blankReminder, remindersPath } from '../../../records/reminder';
import { sessionLogsPath } from '../../../records/session-log';
import { blankStaffTask, staffTasksPath } from '../../../records/staff-task';
import { blankUser, membershipsPath, roleMembership, userPath } from '../../../records/user';
import { Database } from '../../services/database/database.service';
import { Device } from '../../services/device/device.service';
import { type Options, settled, showPage } from '../../testing';
import { UserStaffDetailPageModule } from './user-staff-detail.module';
import { UserStaffDetailPage } from './user-staff-detail.page';

const ben = { ...blankUser('ben', 'ben@quellon.test', new Date(2026, 5, 1)), firstName: 'ben', lastName: 'okafor' };

async function open(stored: Record<string, object> = {}, options: Options = {}) {
  const records = { [userPath('ben')]: ben, ...stored };
  const shown = await showPage(UserStaffDetailPageModule, UserStaffDetailPage, { uid: 'ben' }, records, { roles: ['staff'], ...options });
  const find = (title: string) => shown.element.querySelector<HTMLElement>(`app-section[aria-label="${title}"]`)!;
  /** Opens or closes a section, and answers its rows as they read. */
  const fold = async (title: string) => {
    find(title).querySelector<HTMLElement>('.fold')!.click();
    await settled();
    shown.fixture.detectChanges();
    const rows = find(title).querySelectorAll('app-long-list ion-item');
    return Array.from(rows, (row) => (row.textContent ?? '').replace(/\s+/g, ' ').trim());
  };
  return { ...shown, find, fold };
}

test('a closed section reads nothing; an open one follows its records until it is closed', async () => {
  const { fold, find, database, text } = await open();
  const read = vi.spyOn(TestBed.inject(Database), 'liveList');
  expect([text().includes('Ben Okafor'), find('Purchases').querySelectorAll('ion-item').length]).toEqual([true, 1]);
  expect(await fold('Purchases')).toEqual([]);
  await database.replace(`${customerOrdersPath('ben')}/1`, { cart: [], status: 'Ready', price: 12.5, time: new Date(2027, 0, 4, 15, 5) });
  await settled();
  expect([text().includes('ready - $12.5 3:05 PM 04/01/2027'), read.mock.calls.length]).toEqual([true, 2]); // the newest, and all
  expect(await fold('Purchases')).toEqual([]);
});

test('the latest orders stand there before all of them have arrived', async () => {
  const order = { cart: [], status: 'Ready', price: 12.5, time: new Date(0) };
  const { fold } = await open({ [`${customerOrdersPath('ben')}/1`]: order });
  const database = TestBed.inject(Database);
  const { liveList } = database;
  vi.spyOn(database, 'liveList').mockImplementation((path, query) => (query?.limit ? liveList.call(database, path, query) : NEVER));
  expect(await fold('Purchases')).toEqual([expect.stringContaining('ready - $12.5')]);
});

test('each section in its own order, also beside a record that holds nonsense', async () => {
  const note = (id: string, known: Partial<CustomerNote>) => ({
    [`${customerNotesPath('ben')}/${id}`]: { ...newNote('staff', null, new Date(0)), title: id, ...known },
  });
  const task = (name: string, dueTime: Date | null) => ({ [`${staffTasksPath('ben')}/${name}`]: { ...blankStaffTask(), name, dueTime } });
  const remind = (title: string, time: Date | null, noteTemplate: object | null = null) => ({
    [`${remindersPath('ben')}/${title}`]: { ...blankReminder('ben', 'staff'), title, time, noteTemplate },
  });
  const { fold, find } = await open({
    ...task('soon', new Date(2027, 0, 1)),
    ...task('later', new Date(2027, 0, 2)),
    ...task('whenever', null),
    ...note('a', { archived: true }),
    ...note('b', {}),
    ...remind('past', new Date(0)),
    ...remind('again', null),
    ...remind('coming', new Date(9e12)),
    ...remind('weekly', null, {}),
    [`${customerOrdersPath('ben')}/1`]: { cart: 'nonsense', status: 'ready', price: 3, time: new Date(0) },
    [`users/ben/cart/bad`]: { product: { title: {} } },
    [`users/ben/cart/worse`]: {},
    [`${customerNotesPath('ben')}/odd`]: { ...newNote('customer', null, new Date(0)), title: { no: 'text' } },
    [`users/ben/cart/z`]: { product: { title: 'mat' } },
  });
  expect((await fold('Tasks')).map((row) => row.split(' ')[0])).toEqual(['whenever', 'later', 'soon']);
  expect((await fold('Reminders')).map((row) => row.split(' ')[0])).toEqual(['coming', 'again', 'past']);
  expect(await fold('Notes (Recurring)')).toEqual([expect.stringContaining('weekly')]);
  expect(await fold('Purchases')).toEqual(['unreadable: 1']);
  expect(await fold('Cart')).toEqual(['unreadable: bad', 'unreadable: worse', 'mat']);
  expect(await fold('Notes (User)')).toEqual([expect.stringMatching(/^note added: /)]);
  expect(await fold('Notes (Staff)')).toEqual(['b none']);
  find('Notes (Staff)').querySelector<HTMLElement>('ion-button')!.click();
  await settled();
  expect(find('Notes (Staff)').textContent).toMatch(/b.*a --archived--/s);
});

test('logs come in steps of fifteen', async () => {
  const logs = Array.from({ length: 22 }, (_, minute) => [
    `${sessionLogsPath('ben')}/${minute}`,
    { time: new Date(minute * 60_000), platforms: [] },
  ]);
  const { fold, find } = await open(Object.fromEntries(logs) as Record<string, object>);
  expect(await fold('Activity Logs')).toHaveLength(15);
  find('Activity Logs').querySelector<HTMLElement>('.more')!.click();
  await settled();
  expect([find('Activity Logs').querySelectorAll('app-long-list ion-item').length, find('Activity Logs').querySelector('.more')]).toEqual([
    22,
    null,
  ]);
});

test('names are stored trimmed and in small letters, and what a colleague has changed meanwhile stays', async () => {
  const { page, database } = await open();
  page.details.record.firstName = ' Ben  Ode';
  await database.update(userPath('ben'), { lastName: 'webb' });
  await settled();
  expect([page.isChanged('firstName'), page.isChanged('lastName')]).toEqual([true, false]);
  await page.saveDetailChanges();
  expect(database.read(userPath('ben'))).toMatchObject({ firstName: 'ben ode', lastName: 'webb' });
});

test('units are given and taken, each with a log; an adjustment by nothing is none', async () => {
  const { fold, find, database, element } = await open(
    { [`${REWARD_PROGRAM.path}/coffee`]: { ...REWARD_PROGRAM.blank(), name: 'Coffee' }, [rewardCountsPath('ben')]: { coffee: 5, gone: 1 } },
    { answers: { Select: 'coffee' } },
  );
  expect(await fold('Rewards')).toEqual(['coffee : 5 No Levels Defined', 'cancelled program : 1 No Levels Defined']);
  for (const typed of ['-2', '0', '']) {
    const field = find('Rewards').querySelector('ion-input')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: typed } }));
    await settled();
    element.querySelector<HTMLElement>('app-number-row ion-button')!.click();
    await settled();
  }
  expect(database.read(rewardCountsPath('ben'))).toMatchObject({ coffee: 3 });
  expect(database.readList(rewardLogsPath('ben'))).toMatchObject([{ amount: -2, program: 'coffee' }]);
});

test('only directors take the roles of a director and a developer away', async () => {
  const held = Object.fromEntries(
    (['staff', 'director'] as const).map((role) => [`${membershipsPath('ben')}/${role}`, roleMembership(role)]),
  );
  for (const [role, bins] of [
    ['staff', 1],
    ['director', 2],
  ] as const) {
    const { fold, find } = await open(held, { roles: [role] });
    await fold('User Groups');
    expect(find('User Groups').querySelectorAll('app-long-list ion-button').length).toBe(bins);
    TestBed.resetTestingModule();
  }
});

test.each([
  ['a browser', false, true, ['tel:+61412555', 'sms:+61412555', 'mailto:ben%3Fbcc%3Dx@quellon.test'], 3],
  ['a phone', true, true, ['tel:+61412555', 'sms:+61412555', 'ben?bcc=x@quellon.test'], 3],
  ['a phone that has nothing to do it with', true, false, ['tel:+61412555', 'sms:+61412555', 'ben?bcc=x@quellon.test'], 1],
])('from %s staff reach a customer by his cleaned number, and a note about it is begun', async (_, isPhone, launches, reached, notes) => {
  const links: string[] = [];
  const device = {
    isPhone,
    openWindow: async (link: string) => void links.push(link),
    launch: async (link: string) => links.push(link) > 0 && launches,
    writeMail: async ({ to: [address] }: { to: string[] }) => void links.push(address),
  };
  const { page, world, said } = await open({}, { providers: [{ provide: Device, useValue: device }] });
  const customer = { ...ben, phone: ' +61 412-555', email: 'ben?bcc=x@quellon.test' };
  for (const kind of ['call', 'sms', 'email'] as const) await page.contact(kind, customer);
  expect([links, world.opened.length, said.length]).toEqual([reached, notes, 3 - notes]);
});

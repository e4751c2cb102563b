import { BOOKABLE, type Bookable, NEW_ITEMS, newWeeklyRule } from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { BOOKINGS } from '../../../records/booking';
import { BOOKING_TIMES } from '../../../records/booking-time';
import { LOCATION } from '../../../records/location';
import { USER_GROUP } from '../../../records/user-group';
import { HOUR } from '../../../rules/duration';
import { settled, showPage } from '../../testing';
import { BookablesManagerCrudPageModule } from './bookables-manager-crud.module';
import { BookablesManagerCrudPage } from './bookables-manager-crud.page';

const PATH = `${BOOKABLE.path}/yoga`;
const BLANK = BOOKABLE.blank();
const MONDAY = new Date('2030-07-01T08:00:00Z');

const dated = (id: string, start: Date, more = {}) => ({
  ...NEW_ITEMS.recurring(id),
  name: 'Yoga',
  startTime: start,
  endTime: new Date(+start + HOUR),
  ...more,
});
const weekly = (day: number, startTime: string) => ({
  ...newWeeklyRule(),
  id: 'rule',
  name: 'Yoga',
  startTime,
  days: newWeeklyRule().days.map((each, place) => ({ ...each, selected: place === day })),
});
const yoga: Partial<Bookable> = {
  name: 'Yoga',
  type: 'recurring',
  availableAt: 'brunswick',
  recurringOptions: { eventMaxCapacity: null, bookableItems: [dated('a', MONDAY, { number: 7 })] },
};

const open = async (bid: string, stored: Partial<Bookable> = yoga, answers = {}) => {
  const records = { [`${LOCATION.path}/brunswick`]: { name: 'brunswick', openingHoursTz: 'UTC' }, [PATH]: stored };
  return showPage(BookablesManagerCrudPageModule, BookablesManagerCrudPage, { bid }, records, { roles: ['staff', 'developer'], answers });
};

beforeEach(() => vi.useFakeTimers({ now: new Date('2030-07-01T06:00:00Z'), toFake: ['Date'] }));
afterEach(() => vi.useRealTimers());

test.each<[string, boolean, Partial<Bookable>]>([
  ['without a type', false, { name: 'Yoga' }],
  ['with a calendar', true, { name: 'Massage', type: 'ongoing' }],
  ['without a name', false, { type: 'ongoing' }],
  ['without the time of its event', false, { name: 'Run', type: 'event' }],
  ['with its event', true, { name: 'Run', type: 'event', eventOptions: { ...BLANK.eventOptions, startTime: MONDAY, endTime: MONDAY } }],
  ['without a class', false, { name: 'Yoga', type: 'recurring' }],
  ['with a class', true, yoga],
])('a bookable %s can be added: %s', async (_what, allowed, typed) => {
  const { page } = await open('add');
  Object.assign(page.editor.record, typed);
  expect(page.editor.allowed).toBe(allowed);
});

test('a new bookable belongs to the first location, and takes its new groups with it', async () => {
  const { page, database, said, went, world } = await open('add');
  Object.assign(page.editor.record, { name: 'Massage', type: 'ongoing' });
  page.groups.newName = 'One To One';
  page.bookers.newName = 'Massaged';
  await page.editor.add();
  const [group] = database.readList(BOOKABLE_GROUP.path);
  const [bookers] = database.readList(USER_GROUP.path);
  expect(bookers).toMatchObject({ description: 'Group to manage users who booked a particular bookable. (Massage)' });
  expect(database.readList(BOOKABLE.path, { where: [['name', '==', 'Massage']] })).toMatchObject([
    { availableAt: 'brunswick', group: group.id, onBookAddToGroup: bookers.id },
  ]);
  expect([said, went, world.opened.length]).toEqual([['Add new bookable?'], ['/bookables/manager'], 1]);
});

test.each([
  ['the only location', false, 'brunswick'],
  ['one that is gone', true, 'richmond'],
])('a bookable of %s can be moved: %s', async (_what, movable, availableAt) => {
  const { element } = await open('yoga', { ...yoga, availableAt });
  expect(!!element.querySelector('[label="Location"]')).toBe(movable);
});

test('staff read how many have booked what they delete', async () => {
  const { page, database, said } = await open('yoga');
  const booked = { bookableId: 'yoga', bookableItemId: 'a', status: 'confirmed', startTime: MONDAY };
  const changes = {
    ...{ a: {}, b: { status: 'request' }, gone: { bookableItemId: 'deleted before' } },
    ...{ past: { startTime: new Date(0) }, off: { status: 'cancelled' }, other: { bookableId: 'run' } },
  };
  for (const [id, change] of Object.entries(changes)) await database.replace(`${BOOKING_TIMES}/${id}`, { ...booked, ...change });
  page.items.remove(0);
  await page.editor.save();
  await page.editor.delete();
  expect(said).toEqual([
    'Edit this bookable? Its deleted classes have 2 bookings to come, whose customers are not told.',
    'Delete this bookable? It has 3 bookings to come, whose customers are not told.',
  ]);
});

const LATER = new Date(+MONDAY + HOUR);
test.each<[string, ReturnType<typeof dated>, string, Record<string, Date>, string]>([
  ['make anew', dated('a', MONDAY), 'anew', { a: MONDAY }, 'a'],
  ['replace by one that nobody has booked', dated('b', LATER), 'b', { a: MONDAY }, 'a'],
  ['replace by one that others have booked', dated('b', LATER), 'b', { a: MONDAY, b: LATER }, 'b'],
])(
  'whoever has booked a class that staff have ended and %s comes to it, but not upon others',
  async (_what, item, id, booked, expected) => {
    const { page, database, said } = await open('yoga', { ...yoga, recurringOptions: { eventMaxCapacity: null, bookableItems: [item] } });
    for (const [bookableItemId, startTime] of Object.entries(booked)) {
      const time = { bookableId: 'yoga', bookableItemId, status: 'confirmed', startTime, endTime: new Date(+startTime + HOUR) };
      for (const [sent, name] of ['yoga ', 'its first name'].entries()) {
        await database.replace(`${BOOKING_TIMES}/${bookableItemId}${sent}`, { ...time, sentAt: new Date(-sent) });
        await database.replace(`${BOOKINGS}/${bookableItemId}${sent}`, { bookableItem: { name } });
      }
    }
    page.editor.record.recurringOptions.bookableItems = [dated(id, MONDAY)];
    await page.editor.save();
    expect(said).toEqual(['Edit this bookable?']);
    expect(database.read(PATH)).toMatchObject({ recurringOptions: { bookableItems: [{ id: expected }] } });
  },
);

test.each([
  ['put in its place', [dated('a', MONDAY)], 'Its deleted classes have'],
  ['bring to its time later', [], 'Edit this bookable?'],
])('who has booked a class comes to none of another name that staff %s', async (_what, before, asked) => {
  const bookableItems = [...before, { ...dated('b', LATER), name: 'pilates' }];
  const { page, database, said } = await open('yoga', { ...yoga, recurringOptions: { eventMaxCapacity: null, bookableItems } });
  const booked = { bookableId: 'yoga', bookableItemId: 'a', status: 'confirmed', startTime: MONDAY, endTime: LATER };
  await database.replace(`${BOOKING_TIMES}/a`, booked);
  await database.replace(`${BOOKINGS}/a`, { bookableItem: { name: 'Yoga' } });
  page.editor.record.recurringOptions.bookableItems = [{ ...dated('b', MONDAY), name: 'pilates' }];
  await page.editor.save();
  expect(said).toEqual([expect.stringContaining(asked)]);
  expect(database.read(PATH)).toMatchObject({ recurringOptions: { bookableItems: [{ id: 'b' }] } });
});

test('a save counts nobody, and keeps what others have stored meanwhile in the same block', async () => {
  const { page, database } = await open('yoga');
  page.editor.record.eventOptions.full = true;
  await database.update(PATH, { eventOptions: { ...BLANK.eventOptions, startTime: MONDAY }, index: 3 });
  await settled();
  await page.editor.save();
  expect(database.read(PATH)).toMatchObject({
    index: 3,
    eventOptions: { full: true, startTime: MONDAY },
    recurringOptions: { bookableItems: [{ id: 'a', number: 0 }] },
  });
});

test('a weekly rule brings its classes, moves their bookings with them, and takes them away', async () => {
  const { page, world, said } = await open('yoga', yoga, { 'Rule Items': 'Reconcile Old Items', 'Delete Rule': 'Delete Rule & Items' });
  const classes = () =>
    page.editor.record.recurringOptions.bookableItems.map(({ id, startTime }) => [id, startTime?.toISOString().slice(5, 16)]);
  const rule = async (startTime: string, work: () => Promise<void>) => {
    world.answers['BookableWeeklyRecurranceConfigCrudPage'] = { role: 'add', data: weekly(2, startTime) };
    await work();
  };
  await rule('9:0', () => page.rules.add());
  const before = classes();
  expect([before.length, before[0], before[1][1]]).toEqual([7, ['a', '07-01T08:00'], '07-02T09:00']);
  await rule('10:30', () => page.rules.edit(0));
  expect(classes()).toEqual(before.map(([id, start]) => [id, start?.replace('T09:00', 'T10:30')]));
  expect(said[0]).toContain('start/end times for 6 bookable items');
  await page.rules.remove(0);
  expect([classes().map(([id]) => id), page.rules.list]).toEqual([['a'], []]);
});

test('the server brings no classes by rules that staff are just changing', async () => {
  const { page, said } = await open('yoga');
  const isRefused = async () => {
    await page.forceUpdate();
    return said.at(-1)?.includes('save your changes first');
  };
  expect(await isRefused()).toBe(false);
  page.editor.record.recurranceConfigs = [weekly(2, '9:0')];
  expect(await isRefused()).toBe(true);
});

test.each([
  ['by which it was made', 'brunswick', 'Australia/Perth', ['2030-07-02T01:00:00Z']],
  [
    'of its location, which differ from those of the staff in winter',
    'there',
    'Atlantic/Azores',
    ['2030-07-02T09:00:00Z', '2030-11-05T10:00:00Z'],
  ],
])('a renamed rule keeps the clocks %s', async (_what, availableAt, openingHoursTz, starts) => {
  const classes = starts.map((start, place) => dated(`${place}`, new Date(start), { configId: 'rule' }));
  const stored = { recurranceConfigs: [weekly(2, '9:0')], recurringOptions: { eventMaxCapacity: null, bookableItems: classes } };
  const { page, database, said, world } = await open('yoga', { ...yoga, ...stored, availableAt });
  await database.replace(`${LOCATION.path}/there`, { ...LOCATION.blank(), openingHoursTz });
  await settled();
  world.answers['BookableWeeklyRecurranceConfigCrudPage'] = { role: 'edit', data: { ...weekly(2, '9:0'), name: 'Flow' } };
  await page.rules.edit(0);
  const renamed = classes.map((item) => ({ ...item, name: 'Flow', description: null, price: 10 }));
  expect([said, page.items.list]).toEqual([[], expect.arrayContaining(renamed)]);
});

test('repeated classes are sorted in, and one by hand becomes a rule', async () => {
  const { page, world } = await open('yoga');
  const ids = () => page.items.list.map(({ id }) => id);
  const answer = (role: string, ...data: unknown[]) => (world.answers['BookablesAddItemPage'] = { role, data });
  answer('add', dated('c', new Date(+MONDAY + HOUR)), dated('b', new Date(+MONDAY - HOUR)));
  await page.items.add();
  expect(ids()).toEqual(['b', 'a', 'c']);
  answer('base_rule', page.items.list[1]);
  await page.items.edit(1);
  expect([page.showRules, page.rules.list.map(page.rules.daysOf), page.rules.numberOf(page.items.list[1].configId ?? null)]).toEqual([
    true,
    ['mo,'],
    1,
  ]);
  expect([ids().slice(0, 3), ids().length]).toEqual([['b', 'a', 'c'], 8]);
});

test('a calendar closes for the classes at its place', async () => {
  const { page } = await open('add', { ...yoga, recurranceConfigs: [weekly(1, '18:30')] });
  page.editor.record.type = 'ongoing';
  await page.autoCreateRecurringUnavailabilities();
  expect(page.unavailabilities.list).toMatchObject([{ name: 'Yoga - rule', day: 'monday', start: '18:30', duration: 60 }]);
});

import fc from 'fast-check';
import { type BookableWeeklyRecurranceConfig, type ClassItem, NEW_ITEMS, newWeeklyRule } from '../records/bookable';
import { convertedToRule, expandRules, newClasses, OLD_CLASSES, repeated, withEditedRule, withNewRule, withoutRule } from './class-dates';
import { stories } from './testing';
import { atTimeOfDay, inZone, show } from './time';

const MELBOURNE = 'Australia/Melbourne';
const at = (iso: string) => new Date(iso);
let ids = 0;
const newId = () => `new-${++ids}`;

const rule = (days: number[], more: Partial<BookableWeeklyRecurranceConfig> = {}): BookableWeeklyRecurranceConfig => ({
  ...newWeeklyRule(),
  id: 'spin',
  name: 'Spin',
  startTime: '9:30',
  duration: 45,
  days: newWeeklyRule().days.map(({ day }, index) => ({ day, selected: days.includes(index) })),
  ...more,
});
const dates = (items: readonly ClassItem[], zone = MELBOURNE) =>
  items.map(({ startTime }) => inZone(startTime as Date, zone).format('ddd D MMM H:mm'));

describe('weekly rules', () => {
  const now = at('2024-05-15T10:20:37.512+10:00'); // a Wednesday

  it('make six weeks of classes from today on, earliest first, also when today has passed', () => {
    const items = expandRules([rule([0, 3, 5])], MELBOURNE, now, newId);
    expect(dates(items).slice(0, 4)).toEqual(['Wed 15 May 9:30', 'Fri 17 May 9:30', 'Sun 19 May 9:30', 'Wed 22 May 9:30']);
    expect([items.length, dates(items).at(-1), new Set(items.map(({ id }) => id)).size]).toEqual([18, 'Sun 23 Jun 9:30', 18]);
    expect(items[0].endTime).toEqual(at('2024-05-15T10:15:37.512+10:00'));
  });

  it.each([
    ['a Sunday rule on a Saturday', 0, '2024-05-18T12:00:00+10:00', 'Sun 19 May 9:30'],
    ['a Sunday rule on a Sunday', 0, '2024-05-19T12:00:00+10:00', 'Sun 19 May 9:30'],
    ['a Monday rule on a Tuesday', 1, '2024-05-14T12:00:00+10:00', 'Mon 20 May 9:30'],
    ['today where it is tomorrow already', 2, '2024-05-13T15:00:00Z', 'Tue 14 May 9:30'],
  ])('begin with %s', (_name, day, time, first) => {
    expect(dates(expandRules([rule([day])], MELBOURNE, at(time), newId))[0]).toBe(first);
  });

  it('keep their time of day when the clocks change', () => {
    const items = expandRules([rule([1])], MELBOURNE, at('2026-09-21T00:00:00+10:00'), newId);
    expect(new Set(items.map(({ startTime }) => show(startTime, 'timeOfDay', MELBOURNE)))).toEqual(new Set(['09:30']));
    expect(+items[2].startTime! - +items[1].startTime!).toBe((7 * 24 - 1) * 3600_000);
  });

  it('make a class once that lasts through the night in which the clocks change', () => {
    const party = rule([6], { startTime: '23:30', duration: 240 });
    const items = expandRules([party], MELBOURNE, at('2026-09-01T12:00:00+10:00'), newId);
    const week = newClasses([party], items, [MELBOURNE], at('2026-10-01T12:00:00+10:00'), newId);
    expect(dates(week)).toEqual(['Sat 17 Oct 23:30', 'Sat 24 Oct 23:30', 'Sat 31 Oct 23:30', 'Sat 7 Nov 23:30']);
    const byHand = repeated({ ...items[0], configId: null }, 8, 'weeks', MELBOURNE, newId);
    const { items: made } = convertedToRule({ rules: [], items: byHand }, byHand[0].id, MELBOURNE, at('2026-09-01T12:00:00+10:00'), newId);
    expect(made).toHaveLength(8);
  });

  const before = withNewRule(
    { rules: [], items: [{ ...NEW_ITEMS.recurring('hand'), startTime: now, endTime: now }] },
    rule([3, 5]),
    expandRules([rule([3, 5])], MELBOURNE, now, newId),
  );
  const edit = (changed: BookableWeeklyRecurranceConfig) => withEditedRule(before, 0, changed, [MELBOURNE], new Date(+now + 20_000), newId);

  it.each<[string, BookableWeeklyRecurranceConfig, number, number]>([
    ['a new name', rule([3, 5], { name: 'Spin hard' }), 0, 0],
    ['another hour', rule([3, 5], { startTime: '10:30' }), 12, 11], // today's class is over
    ['another length', rule([3, 5], { duration: 60 }), 11, 11],
    ['a further day', rule([1, 3, 5]), 6, 0],
    ['a day less', rule([3]), 0, 6],
    ['no day at all', rule([]), 0, 11],
  ])('change with %s', (_name, changed, added, removed) => {
    const result = edit(changed);
    expect(result.moves.size).toBe(removed);
    expect(result.classes.items).toHaveLength(13 + added);
    expect(new Set(result.classes.items.map(({ name }) => name))).toEqual(new Set(['', changed.name]));
  });

  it('move, leave or drop the classes that they no longer make', () => {
    const { classes, moves } = edit(rule([3, 5], { startTime: '10:30' }));
    expect(OLD_CLASSES.reconcile(classes.items, moves)).toHaveLength(14);
    const retained = OLD_CLASSES.retain(classes.items, moves);
    expect(retained.filter(({ configId }) => configId === null)).toHaveLength(12);
    expect(OLD_CLASSES.delete(classes.items, moves)).toHaveLength(14);
  });

  it.each<[string, BookableWeeklyRecurranceConfig, string, number]>([
    ["the same day at another hour, though today's is made again", rule([3, 5], { startTime: '18:30' }), 'Fri 17 May 18:30', 11],
    ['the same day when the rule has got a further one', rule([1, 3, 5], { startTime: '8:00' }), 'Fri 17 May 8:00', 11],
    ['the nearest new day when its own is gone', rule([1, 3, 6]), 'Sat 18 May 9:30', 6],
  ])('move each class to %s', (_name, changed, first, kept) => {
    const { classes, moves } = edit(changed);
    const items = OLD_CLASSES.reconcile(classes.items, moves).filter(({ id }) => moves.has(id));
    expect([dates(items)[0], items.length, items.map(({ id }) => id)]).toEqual([first, kept, [...moves.keys()]]);
  });

  it('leave a class closed that they move', () => {
    const { classes, moves } = edit(rule([3, 5], { startTime: '18:30' }));
    const closed = classes.items.map((item) => ({ ...item, full: item.id === [...moves.keys()][0] }));
    const items = OLD_CLASSES.reconcile(closed, moves).filter(({ full }) => full);
    expect(dates(items)).toEqual(['Fri 17 May 18:30']);
  });

  const weekly = (first: BookableWeeklyRecurranceConfig) => ({ rules: [first], items: expandRules([first], MELBOURNE, now, newId) });
  /** Classes of one weekday that reach farther ahead than their rule makes them now. */
  const farAhead = (first: BookableWeeklyRecurranceConfig, weeks: number) => {
    const { rules, items } = weekly(first);
    return { rules, items: repeated(items[0], weeks, 'weeks', MELBOURNE, newId) };
  };
  const reconciled = (old: ReturnType<typeof weekly>, changed: BookableWeeklyRecurranceConfig) => {
    const { classes, moves } = withEditedRule(old, 0, changed, [MELBOURNE], now, newId);
    return { ...classes, items: OLD_CLASSES.reconcile(classes.items, moves) };
  };

  it.each([
    ['a new name', rule([3], { name: 'Spin hard' })],
    ['another day', rule([5])],
    ['an earlier hour', rule([3], { startTime: '8:30' })],
  ])('keep each class that they make only later, and none farther ahead, with %s', (_name, changed) => {
    const before = farAhead(rule([3]), 13);
    const { items } = reconciled(before, changed);
    expect(items.map(({ id }) => id)).toEqual(expect.arrayContaining(before.items.map(({ id }) => id)));
    expect(items.at(-1)?.id).toBe(before.items.at(-1)?.id);
  });

  it('keep the last class that they make also when it moves over the night in which the clocks change', () => {
    const before = farAhead(rule([6], { startTime: '0:30' }), 47);
    const { items } = reconciled(before, rule([2], { startTime: '23:30' }));
    expect([before, { items }].map((classes) => dates(classes.items).at(-1))).toEqual(['Sat 5 Apr 0:30', 'Tue 8 Apr 23:30']);
    expect(items.at(-1)?.id).toBe(before.items.at(-1)?.id);
  });

  const [ten, evening] = ['10:0', '18:30'].map((startTime) => rule([3], { startTime }));
  it.each([
    ['has begun', ten, evening, ['Wed 15 May 10:00', 'Wed 15 May 18:30', 'Wed 22 May 18:30']],
    ['would have begun', evening, ten, ['Wed 15 May 18:30', 'Wed 22 May 10:00', 'Wed 29 May 10:00']],
    ['would be over', rule([4]), rule([2]), ['Thu 16 May 9:30', 'Tue 21 May 9:30', 'Tue 28 May 9:30']],
  ])('leave a class where it is that %s', (_what, old, changed, expected) => {
    const before = weekly(old);
    const { items } = reconciled(before, changed);
    expect([dates(items).slice(0, 3), items[0].id]).toEqual([expected, before.items[0].id]);
  });

  it('leave a class where it is that would be over also in the week in which the clocks change', () => {
    const friday = at('2027-04-02T01:00:00+11:00');
    const [old, changed] = [rule([6]), rule([5], { startTime: '0:30' })];
    const items = expandRules([old], MELBOURNE, friday, newId);
    const { classes, moves } = withEditedRule({ rules: [old], items }, 0, changed, [MELBOURNE], friday, newId);
    expect(dates(OLD_CLASSES.reconcile(classes.items, moves)).slice(0, 2)).toEqual(['Sat 3 Apr 9:30', 'Fri 9 Apr 0:30']);
  });

  it('end the classes of a day that they give up, and move none of them', () => {
    const before = weekly(rule([3, 5]));
    const wednesdays = before.items.filter(({ startTime }) => show(startTime, 'weekday', MELBOURNE) === 'Wed');
    expect(reconciled(before, rule([3])).items).toEqual(wednesdays);
  });

  it.each([
    ['left behind', [4], [2]],
    ['moved by half a week', [3], [6]],
    ['moved to one of two days', [3], [1, 6]],
  ])('bring back what they have %s when staff undo their change', (_what, days, others) => {
    const before = weekly(rule(days));
    const { items } = reconciled(reconciled(before, rule(others)), rule(days));
    expect(items.filter(({ id }) => before.items.some((item) => item.id === id))).toEqual(before.items);
  });

  it.each([
    ['at night, a day later', '18:30', MELBOURNE, now],
    ['in the evening', '9:30', 'Pacific/Auckland', now],
    ['in the evening, a day earlier', '9:30', 'Pacific/Honolulu', now],
    ['before midnight until the clocks change, and then after it', '13:30', MELBOURNE, at('2026-09-16T10:00:00+10:00')],
  ])('keep each class on its day that lies %s since their location has got another time zone', (_when, startTime, zone, now) => {
    const old = rule([3, 4], { startTime });
    const first = expandRules([old], 'UTC', now, newId).slice(2);
    const since = newClasses([old], first, [zone], new Date(+now + 7 * 24 * 3600_000), newId);
    for (const items of [first, [...first, ...since]]) {
      const { classes, moves } = withEditedRule({ rules: [old], items }, 0, { ...old, price: 5 }, [zone], now, newId);
      const changed = OLD_CLASSES.reconcile(classes.items, moves).filter(({ id }) => items.some((item) => item.id === id));
      expect(dates(changed, zone)).toEqual([...dates(first, 'UTC'), ...dates(items.slice(first.length), zone)]);
    }
  });

  it('leave a class where it is whose new time one has that comes back', () => {
    const { items } = [rule([3]), rule([3], { startTime: '18:30' }), rule([4])].reduce(reconciled, weekly(rule([4])));
    expect(dates(items).slice(0, 3)).toEqual(['Wed 15 May 18:30', 'Thu 16 May 9:30', 'Thu 23 May 9:30']);
  });

  it('go alone or with their classes, never with those made by hand', () => {
    expect(withoutRule(before, 0, true).items.map(({ id }) => id)).toEqual(['hand']);
    expect(withoutRule(before, 0, false).items.every(({ configId }) => configId === null)).toBe(true);
    const unnamed = { ...before, rules: [rule([3], { id: null })] };
    expect(withoutRule(unnamed, 0, true).items).toHaveLength(13);
  });

  it('are made of a class and its likes, in whatever zone the device is', () => {
    const weekly = (id: string, day: string, more: Partial<ClassItem> = {}): ClassItem => ({
      ...NEW_ITEMS.recurring(id),
      name: 'Yoga',
      startTime: at(`${day}T07:05:00+10:00`),
      endTime: at(`${day}T08:05:00+10:00`),
      ...more,
    });
    const items = [
      weekly('over', '2024-05-03'),
      weekly('one', '2024-05-17'),
      weekly('far', '2024-08-02'),
      weekly('other', '2024-05-17', { name: 'Pilates' }),
    ];
    const { rules, items: made } = convertedToRule({ rules: [], items }, 'one', MELBOURNE, now, newId);
    expect(rules[0]).toMatchObject({ name: 'Yoga', startTime: '7:5', duration: 60 });
    expect(rules[0].days.filter(({ selected }) => selected)).toEqual([{ day: 'friday', selected: true }]);
    expect([made.length, ...['far', 'over'].map((id) => made.find((one) => one.id === id)?.configId)]).toEqual([
      9,
      rules[0].id,
      rules[0].id,
    ]);
    expect(made.find(({ id }) => id === 'other')?.configId).toBeNull();
  });

  it('bring only what is new, in the zone in which their classes lie', () => {
    const perth = expandRules([rule([3, 5])], 'Australia/Perth', now, newId);
    const zones = [MELBOURNE, 'Australia/Perth'];
    expect(newClasses([rule([3, 5])], perth, zones, new Date(+now + 3600_000), newId)).toEqual([]);
    const week = newClasses([rule([3, 5])], perth, zones, new Date(+now + 7 * 24 * 3600_000), newId);
    expect(dates(week, 'Australia/Perth')).toEqual(['Wed 26 Jun 9:30', 'Fri 28 Jun 9:30']);
    expect(newClasses([rule([3])], [], zones, now, newId)).toHaveLength(5); // today's is over
  });

  it.each([
    [[3, 5], MELBOURNE, 'Australia/Perth', 7, ['Wed 26 Jun 9:30', 'Fri 28 Jun 9:30']],
    [[3, 5], MELBOURNE, 'America/New_York', 7, ['Wed 26 Jun 9:30', 'Fri 28 Jun 9:30']],
    [[2, 3], 'UTC', MELBOURNE, 1, ['Wed 26 Jun 9:30']], // the one of Tuesday lies in its evening
    [[0, 1, 2, 3, 4, 5, 6], 'UTC', MELBOURNE, 1, ['Wed 26 Jun 9:30']],
  ])('on days %j bring each once when their location in %s gets the time zone %s', (days, before, zone, daysLater, expected) => {
    const items = expandRules([rule(days)], before, now, newId);
    const later = new Date(+now + daysLater * 24 * 3600_000);
    expect(dates(newClasses([rule(days)], items, [zone], later, newId), zone)).toEqual(expected);
  });
});

it.each([
  ['weeks', '2026-09-28T09:00:00+10:00', ['Mon 28 Sep 9:00', 'Mon 5 Oct 9:00', 'Mon 12 Oct 9:00']],
  ['months', '2027-01-31T09:00:00+11:00', ['Sun 31 Jan 9:00', 'Sun 28 Feb 9:00', 'Sun 28 Mar 9:00']],
  ['quaters', '2026-06-30T09:00:00+10:00', ['Tue 30 Jun 9:00', 'Wed 30 Sep 9:00', 'Wed 30 Dec 9:00']],
] as const)('repeats a class by %s', (step, start, expected) => {
  const item = { ...NEW_ITEMS.recurring('first'), startTime: at(start), endTime: at(start) };
  const items = repeated(item, 3, step, MELBOURNE, newId);
  expect(dates(items)).toEqual(expected);
  expect(new Set(items.map(({ id }) => id)).size).toBe(3);
  expect(repeated(item, 1e9, 'days', MELBOURNE, newId)).toHaveLength(200);
});

it('offers each weekly class once while its location gets other time zones, and the clocks change', () => {
  const anyDays = fc.subarray([0, 1, 2, 3, 4, 5, 6], { minLength: 1, maxLength: 6 });
  const anyHour = fc.constantFrom('9:30', '0:30', '13:30', '18:15', '23:30');
  const anyZone = fc.constantFrom('UTC', MELBOURNE, 'America/New_York', 'Asia/Kolkata', 'Pacific/Auckland');
  const moves = fc.array(fc.record({ zone: anyZone, days: fc.integer({ min: 1, max: 50 }) }), { minLength: 2, maxLength: 3 });
  const play = fc.property(anyDays, anyHour, moves, fc.integer({ min: 0, max: 23 }), (days, startTime, moves, hour) => {
    const weekly = rule(days, { startTime });
    const items: ClassItem[] = [];
    const offered: string[] = [];
    const begun = new Date(+at('2027-03-01') + hour * 3600_000);
    let now = begun;
    for (const { zone, days } of moves)
      for (let passed = 0; passed < days; passed++) {
        const made = newClasses([weekly], items, [zone], now, newId);
        items.push(...made);
        offered.push(...made.map(({ startTime }) => inZone(startTime!, zone).format('YYYY-MM-DD')));
        now = new Date(+now + 24 * 3600_000);
      }
    const due: string[] = [];
    for (let time = inZone(begun, 'UTC').add(2, 'days'); +time < +now + 38 * 24 * 3600_000; time.add(1, 'day'))
      if (days.includes(time.day())) due.push(time.format('YYYY-MM-DD'));
    expect(offered.filter((date) => date >= due[0] && date <= due.at(-1)!).sort()).toEqual(due);
  });
  fc.assert(play, stories(20));
}, 3600_000);

/** What staff make of a weekly class, on a device in any zone, at once or up to three weeks after they have last changed it. */
const anyChange = fc.record({
  hoursLater: fc.oneof(fc.constantFrom(0, 0.1, 0.5), fc.integer({ min: 1, max: 21 * 24 })),
  days: fc.subarray([3, 4, 5, 6, 0, 1, 2], { minLength: 1, maxLength: 3 }),
  startTime: fc.constantFrom('9:30', '0:30', '7:0', '18:15', '23:30'),
  duration: fc.constantFrom(45, 240),
  device: fc.constantFrom(MELBOURNE, 'Australia/Perth', 'America/New_York'),
});

it('moves what is booked to the nearest day of a changed rule and back, never into the past nor upon another class, also while the clocks change', () => {
  const anySeason = fc.constantFrom(at('2027-03-01'), at('2027-09-01')); // the clocks change five weeks later
  const dayOf = ({ startTime }: ClassItem) => inZone(startTime!, MELBOURNE).startOf('day');
  const selected = ({ days }: BookableWeeklyRecurranceConfig) => days.filter((day) => day.selected).length;
  const play = fc.property(anySeason, fc.array(anyChange, { minLength: 1, maxLength: 5 }), (begun, changes) => {
    let [now, classes] = [begun, { rules: [rule([3])], items: [] as ClassItem[] }];
    const coming = ({ items }: typeof classes) => items.filter(({ startTime }) => +startTime! > +now);
    for (const { hoursLater, days, startTime, duration, device } of changes) {
      now = new Date(+now + hoursLater * 3600_000);
      classes.items.push(...newClasses(classes.rules, classes.items, [MELBOURNE, device], now, newId));
      const edit = (old: typeof classes, to: BookableWeeklyRecurranceConfig) => {
        const { classes: edited, moves } = withEditedRule(old, 0, to, [device, MELBOURNE], now, newId);
        return { ...edited, items: OLD_CLASSES.reconcile(edited.items, moves) };
      };
      const [booked, before, changed] = [coming(classes), classes.rules[0], rule(days, { startTime, duration })];
      classes = edit(classes, changed);

      const offered = coming(classes);
      const hours = offered.filter(({ configId }) => configId).map((item) => inZone(item.startTime!, MELBOURNE).format('H:m'));
      expect(new Set(hours)).toEqual(new Set([startTime]));
      expect(new Set(dates(offered)).size).toBe(offered.length);

      const find = (item: ClassItem, items = offered) => items.filter(({ id }) => id === item.id);
      const [byRule, byHand] = [true, false].map((ruled) => booked.filter(({ configId }) => !!configId === ruled));
      expect(dates(byHand.flatMap((item) => find(item)))).toEqual(dates(byHand));

      // All classes of a weekday go the same way, or end.
      let ended = 0;
      for (const day of new Set(byRule.map((item) => dayOf(item).day()))) {
        const own = byRule.filter((item) => dayOf(item).day() === day);
        const [way] = own.flatMap((item) =>
          find(item).flatMap((after) => (after.configId ? [dayOf(after).diff(dayOf(item), 'days')] : [])),
        );
        if (way === undefined) ended++;
        else expect(Math.abs(way)).toBeLessThanOrEqual(days.includes(day) ? 0 : 3);
        for (const item of own) {
          const there = {
            ...item,
            startTime: atTimeOfDay(
              dayOf(item)
                .add(way ?? 0, 'days')
                .toDate(),
              startTime,
              MELBOURNE,
            ),
          };
          const isFree = there.startTime > now && !offered.some((other) => other.id !== item.id && dates([other])[0] === dates([there])[0]);
          expect(dates(find(item))).toEqual(way === undefined ? [] : dates([isFree ? there : item]));
        }
      }
      expect(ended).toBe(Math.max(0, selected(before) - days.length));

      const undone = coming(edit(classes, before));
      const kept = byRule.filter((item) => find(item).length);
      expect(dates(kept.flatMap((item) => find(item, undone)))).toEqual(dates(kept));
    }
  });
  fc.assert(play, stories(100));
}, 3600_000);

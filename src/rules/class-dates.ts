import {
  type Bookable,
  type BookableWeeklyRecurranceConfig,
  type ClassItem,
  newWeeklyRule,
  type RecurringUnavailability,
} from '../records/bookable';
import type { BookingTime } from '../records/booking-time';
import { WEEKDAYS } from '../records/opening-hours';
import { HOUR, MINUTE } from './duration';
import { tidy } from './text';
import { inZone, minutesOf, show } from './time';
import { storedNumber } from './typed-number';

type Rule = BookableWeeklyRecurranceConfig;
type NewId = () => string;

/** Rules reach so many weeks ahead. */
const WEEKS = 6;

const startOf = ({ startTime }: ClassItem) => +(startTime ?? 0);
const length = (item: ClassItem) => (+(item.endTime ?? 0) - startOf(item)) / MINUTE;

export const byStart = (items: readonly ClassItem[]): ClassItem[] => [...items].sort((one, other) => startOf(one) - startOf(other));

/** The next class on a weekday, today included even when its hour has passed. The seconds are those of now. */
export function nextTimes(dayIndex: number, startTime: string | null, duration: number, zone: string | null, now: Date): [Date, Date] {
  const today = inZone(now, zone);
  const minutes = minutesOf(startTime ?? '');
  const start = today
    .clone()
    .add((dayIndex - today.day() + 7) % 7, 'days')
    .set({ hour: Math.floor(minutes / 60), minute: minutes % 60 });
  return [start.toDate(), start.clone().add(storedNumber(duration), 'minutes').toDate()];
}

/** What a rule says about each of its classes. */
const termsOf = (rule: Rule) => ({
  name: rule.name ?? '',
  description: rule.description,
  price: rule.price,
  capacity: rule.capacity,
  rewardEarner: rule.rewardEarner,
  rewardClaimable: rule.rewardClaimable,
  requiredGroups: rule.requiredGroups ?? [],
});

/** The dated classes of weekly rules, earliest first. Each keeps its time of day when the clocks change, and every call gives new ids. */
export function expandRules(rules: readonly Rule[], zone: string | null, now: Date, newId: NewId): ClassItem[] {
  const items = rules.flatMap((rule) =>
    rule.days.flatMap(({ selected }, dayIndex) => {
      if (!selected) return [];
      const [first, end] = nextTimes(dayIndex, rule.startTime, rule.duration, zone, now);
      return Array.from({ length: WEEKS }, (_, week): ClassItem => {
        const startTime = inZone(first, zone).add(week, 'weeks').toDate();
        const endTime = new Date(+startTime + +end - +first); // also in the night in which the clocks change
        return { id: newId(), ...termsOf(rule), startTime, endTime, number: 0, full: false, configId: rule.id };
      });
    }),
  );
  return byStart(items);
}

/** Classes are made with the seconds of the clock. */
export const near = (one: Date | null, other: Date | null): boolean => Math.abs(+(one ?? 0) - +(other ?? 0)) < MINUTE;

/** An item without a rule belongs to none, also not to one that has no id yet. */
const belongsTo = (item: ClassItem, rule: Pick<Rule, 'id'>) => !!item.configId && item.configId === rule.id;

type Occurrence = Pick<ClassItem, 'configId' | 'startTime' | 'endTime'>;

/** Two expansions of a rule never give the same id. */
const sameOccurrence = (one: Occurrence, other: Occurrence): boolean =>
  !!one.configId && one.configId === other.configId && near(one.startTime, other.startTime) && near(one.endTime, other.endTime);

/** One that has begun is neither made nor moved any more. */
const coming = (items: readonly ClassItem[], now: Date) => items.filter((item) => startOf(item) > +now);

const missing = (made: readonly ClassItem[], items: readonly ClassItem[]) =>
  made.filter((each) => !items.some((item) => sameOccurrence(item, each)));

/** A class bookable's rules with their dated classes, as its editor holds them. */
export interface Classes {
  rules: Rule[];
  items: ClassItem[];
}

export const withNewRule = ({ rules, items }: Classes, rule: Rule, made: readonly ClassItem[]): Classes => ({
  rules: [...rules, rule],
  items: byStart([...items, ...made]),
});

/**
 * On which weekday the classes of each go on when a rule changes: the same if the rule keeps it, or else the nearest that it has got. Where none is left
 * they end. Days pair alike in both directions, so that staff who undo a change find each class where it was.
 */
function newDays(before: Rule, rule: Rule): Map<number, number> {
  const [old, present] = [before, rule].map(({ days }) => days.flatMap(({ selected }, day) => (selected ? [day] : [])));
  const days = new Map(present.map((day) => [day, day]));
  const free = new Set(present.filter((day) => !old.includes(day)));
  const pair = (from: number, to: number) => {
    if (old.includes(from) && !days.has(from) && free.delete(to)) days.set(from, to);
  };
  for (const apart of [1, 2, 3])
    for (const day of WEEKDAYS.keys()) {
      const other = (day + apart) % 7;
      pair(day, other);
      pair(other, day);
    }
  return days;
}

/** How each coming class goes on that a changed rule no longer makes, by its id: at other times, where it is as if made by hand, or not at all. */
type Moves = ReadonlyMap<string, Occurrence | null>;

/**
 * Tells for which day a rule has made each of its classes. By a new time zone of their location they may lie some hours off, maybe on the day after or
 * before: half a day at most if that leads back to the weekdays of their rule, or else all later, or all earlier.
 */
function daysOf(items: readonly ClassItem[], rule: Rule, zone: string, now: Date) {
  const hour = minutesOf(rule.startTime ?? '');
  const strayed = items.filter((item) => belongsTo(item, rule) && minutesOf(show(item.startTime, 'timeOfDay', zone)) !== hour);
  const there = ({ startTime }: ClassItem) => inZone(startTime as Date, zone);
  const dayOf = (item: ClassItem, early: number) => there(item).subtract(hour, 'minutes').add(early, 'hours');
  const astray = (early: number) => coming(strayed, now).filter((item) => !rule.days[dayOf(item, early).day()]?.selected).length;
  const [early] = [12, 0, 24].sort((one, other) => astray(one) - astray(other));
  return (item: ClassItem) => (strayed.includes(item) ? dayOf(item, early) : there(item));
}

function movesOf(items: readonly ClassItem[], dayOf: ReturnType<typeof daysOf>, before: Rule, rule: Rule, zone: string, now: Date): Moves {
  const own = coming(items, now).filter((item) => belongsTo(item, rule));
  const days = newDays(before, rule);
  const next = (item: ClassItem): Occurrence | null => {
    const { startTime: start, endTime: end } = item;
    const there = dayOf(item);
    const day = days.get(there.day());
    if (day === undefined) return null;
    const threeDaysBefore = there.subtract(3, 'days').toDate(); // no new day is farther away
    const [startTime, endTime] = nextTimes(day, rule.startTime, rule.duration, zone, threeDaysBefore);
    const isFree = near(startTime, start) || (startTime > now && !own.some((each) => near(each.startTime, startTime)));
    return isFree ? { configId: rule.id, startTime, endTime } : { configId: null, startTime: start, endTime: end };
  };
  const moves = own.map((item) => ({ item, to: next(item) })).filter(({ item, to }) => !to || !sameOccurrence(to, item));
  return new Map(moves.map(({ item, to }) => [item.id, to]));
}

/**
 * An edited rule adds the coming classes that it makes now; one that had left the rule, and would be offered twice, comes back to it. Those that it no
 * longer makes stay until staff decide about them.
 */
export function withEditedRule({ rules, items }: Classes, place: number, rule: Rule, zones: readonly string[], now: Date, newId: NewId) {
  const zone = zoneOfClasses(rules[place], items, zones, now);
  const due = coming(missing(expandRules([rule], zone, now, newId), items), now);
  const isBack = (item: ClassItem) => !item.configId && item.name === rule.name && due.some((each) => near(each.startTime, item.startTime));
  const present = items.map((item) => (isBack(item) ? { ...item, configId: rule.id } : item));
  const classes: Classes = {
    rules: rules.map((each, index) => (index === place ? rule : each)),
    items: byStart([...present, ...missing(due, present)].map((item) => (belongsTo(item, rule) ? { ...item, ...termsOf(rule) } : item))),
  };
  const dayOf = daysOf(items, rules[place], zone, now);
  return { classes, moves: movesOf(present, dayOf, rules[place], rule, zone, now) };
}

/** What staff make of the classes that an edited rule no longer makes. One that moves keeps its id, and with it its bookings, and stays closed if it was. */
export const OLD_CLASSES = {
  reconcile: (items: readonly ClassItem[], moves: Moves): ClassItem[] => {
    const moved = items.filter(({ id }) => moves.get(id)).map((item) => ({ ...item, ...moves.get(item.id) }));
    return byStart([...missing(OLD_CLASSES.delete(items, moves), moved), ...moved]);
  },
  retain: (items: readonly ClassItem[], moves: Moves): ClassItem[] =>
    items.map((item) => (moves.has(item.id) ? { ...item, configId: null } : item)),
  delete: (items: readonly ClassItem[], moves: Moves): ClassItem[] => items.filter(({ id }) => !moves.has(id)),
};

/** Whether a list has this class, and at this time. */
export const isThere = ({ id, startTime }: ClassItem, items: readonly ClassItem[]): boolean =>
  items.some((item) => item.id === id && near(item.startTime, startTime));

/** Staff may type a name a little differently when they make a class anew; a phone adds a space. */
const nameOf = ({ name }: ClassItem) => tidy(`${name}`).toLowerCase();

/**
 * Whoever has booked a class that staff have ended comes to the one that takes its time: this gets the id that his booking names. It may be made anew,
 * or moved there, as long as nobody has booked it himself. One of another name takes nobody over.
 */
export function withBookings(items: readonly ClassItem[], stored: readonly ClassItem[], booked: readonly BookingTime[]): ClassItem[] {
  const offered = new Set(items.map(({ id }) => id));
  const named = new Set(booked.map(({ bookableItemId }) => bookableItemId));
  return items.map((item) => {
    const isOther = (booked: BookingTime) => stored.some((one) => one.id === booked.bookableItemId && nameOf(one) !== nameOf(item));
    const isAgain = (booked: BookingTime) =>
      near(booked.startTime, item.startTime) && near(booked.endTime, item.endTime) && !isOther(booked);
    const isOpen = !named.has(item.id) && !isThere(item, stored);
    const id = isOpen && booked.find((time) => isAgain(time) && !offered.has(`${time.bookableItemId}`))?.bookableItemId;
    if (!id) return item;
    offered.add(id);
    return { ...item, id };
  });
}

/** Its classes go with it, or stay as if made by hand. */
export function withoutRule({ rules, items }: Classes, place: number, withItems: boolean): Classes {
  const rule = rules[place];
  return {
    rules: rules.filter((_, index) => index !== place),
    items: withItems
      ? items.filter((item) => !belongsTo(item, rule))
      : items.map((item) => (belongsTo(item, rule) ? { ...item, configId: null } : item)),
  };
}

/** Makes a class weekly. Its likes of the same name, weekday, time and length join the rule, also those that it makes only later: they may be booked. */
export function convertedToRule({ rules, items }: Classes, id: string, zone: string | null, now: Date, newId: NewId): Classes {
  const item = items.find((each) => each.id === id);
  if (!item?.startTime) return { rules, items };
  const wall = (time: Date | null) => time && inZone(time, zone).format('d H:m');
  const [day, startTime] = (wall(item.startTime) as string).split(' ');
  const { name, description, price, capacity, rewardEarner, rewardClaimable, requiredGroups } = item;
  const rule: Rule = {
    ...newWeeklyRule(),
    ...{ name, description, price, capacity, rewardEarner, rewardClaimable, requiredGroups },
    id: newId(),
    days: WEEKDAYS.map((weekday, index) => ({ day: weekday, selected: index === Number(day) })),
    startTime,
    duration: length(item),
  };
  const alike = (each: ClassItem) => each.name === name && length(each) === length(item) && wall(each.startTime) === wall(item.startTime);
  const stamped = items.map((each) => (alike(each) ? { ...each, configId: rule.id } : each));
  const made = expandRules([rule], zone, now, newId);
  return { rules: [...rules, rule], items: byStart([...stamped, ...missing(made, stamped)]) };
}

/** By whose clocks a rule has made its classes: the zone in which most of the coming ones lie, of equal ones the first. */
function zoneOfClasses(rule: Rule, items: readonly ClassItem[], zones: readonly string[], now: Date): string {
  const made = (zone: string) => expandRules([rule], zone, now, () => '');
  const unknown = new Map(zones.map((zone) => [zone, missing(made(zone), items).length]));
  return [...unknown].reduce((one, other) => (other[1] < one[1] ? other : one))[0];
}

/** Hardly any two time zones differ by more, and no two classes of a rule by less, also when the clocks change. */
const APART = 22 * HOUR;
/** Of a class on every day nothing but the hour tells for which it was made: the nearest. */
const APART_DAILY = 13 * HOUR;

/**
 * The classes that rules have come to make since they were last expanded. Those of before may lie some hours off, since their location has got another
 * time zone: each stands for one all the same, and staff decide about them when they next change the rule.
 */
export function newClasses(
  rules: readonly Rule[],
  items: readonly ClassItem[],
  zones: readonly string[],
  now: Date,
  newId: NewId,
): ClassItem[] {
  return rules.flatMap((rule) => {
    const apart = rule.days.every(({ selected }) => selected) ? APART_DAILY : APART;
    const old = byStart(items.filter((item) => belongsTo(item, rule)));
    const isNew = (item: ClassItem) => {
      const place = old.findIndex((one) => Math.abs(startOf(one) - startOf(item)) < apart);
      return place < 0 || !old.splice(place, 1);
    };
    const made = expandRules([rule], zoneOfClasses(rule, items, zones, now), now, newId);
    return coming(made, now).filter(isNew);
  });
}

export const REPEAT_STEPS = [
  { value: 'days', label: 'daily' },
  { value: 'weeks', label: 'weekly' },
  { value: 'months', label: 'monthly' },
  { value: 'quaters', label: 'quaterly' },
] as const;
export type RepeatStep = (typeof REPEAT_STEPS)[number]['value'];

/** More would make the record too large to save. */
export const MOST_REPEATS = 200;

/** The class and its copies, each one step after the one before: from the 31st on, months go by the last day of the shortest. */
export function repeated(item: ClassItem, count: number, step: RepeatStep, zone: string | null, newId: NewId): ClassItem[] {
  const items = [item];
  const next = (time: Date | null) => {
    if (!time) return null;
    const there = inZone(time, zone);
    return (step === 'quaters' ? there.add(3, 'months') : there.add(1, step)).toDate();
  };
  while (items.length < Math.min(count, MOST_REPEATS)) {
    const last = items[items.length - 1];
    const startTime = next(last.startTime);
    const endTime = startTime && last.endTime ? new Date(+startTime + +last.endTime - startOf(last)) : next(last.endTime);
    items.push({ ...structuredClone(last), id: newId(), startTime, endTime });
  }
  return items;
}

/** A calendar's closed times for the classes that are held at the same place. */
export const closedForClasses = (bookables: readonly Bookable[], availableAt: string, newId: NewId): RecurringUnavailability[] =>
  bookables
    .filter((bookable) => bookable.type === 'recurring' && bookable.availableAt === availableAt)
    .flatMap(({ name, recurranceConfigs }) =>
      (recurranceConfigs ?? []).flatMap(({ days, startTime, duration }) =>
        days
          .filter(({ selected }) => selected)
          .map(({ day }) => ({ name: `${name} - rule`, id: newId(), day, start: startTime ?? '', duration })),
      ),
    );

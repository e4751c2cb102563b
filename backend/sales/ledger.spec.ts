import fc from 'fast-check';
import { BOOKABLE, type Bookable } from '../../src/records/bookable';
import { type Booking, BOOKINGS } from '../../src/records/booking';
import { noticesPath } from '../../src/records/notice';
import { staffNotices } from '../../src/records/notification-program';
import type { Order } from '../../src/records/order';
import { PRODUCT } from '../../src/records/product';
import { REWARD_PROGRAM, rewardCountsPath } from '../../src/records/reward-program';
import { blankUser, membershipsPath, userPath } from '../../src/records/user';
import { DAY, HOUR, MINUTE } from '../../src/rules/duration';
import { cents, sum } from '../../src/rules/money';
import { stories } from '../../src/rules/testing';
import type { RecordBatch } from '../context';
import { toName, toTime } from '../firestore/paths';
import { cardCalls } from '../functions/cards';
import { business, time } from '../jobs/testing';
import { cardPayment, copiesOf, type Kind, SOLD, type Sold } from './sold';
import { shop } from './testing';
import { BANK, type Bank, MemoryDisk, pass, passUntil, startServer, turn } from './trouble';

/** In cents. Who cancels a class gets back a half, and staff give back a bit at a time. */
const [A_MAT, REDUCED, A_BIT] = [2300, 1500, 700];
const CLASSES: Record<string, number> = { a: 1000, b: 2400, c: 5000 }; // paid together, each has its share

/** In the last class. Ann has one of them from the start. */
const PLACES = 2;

type Held = Sold & { kind: Kind; uid: string };
const KINDS = ['product', 'booking'] as const;
const none = { inappFeesApplied: 0, tip: 0 };
const isByCard = ({ paid, paymentMethod, paymentType }: Sold) => !!paid && (paymentMethod ?? paymentType) === 'stripe';
const paidFor = ({ paymentAmount, price }: Sold) => cents(paymentAmount ?? price ?? 0);
const backOf = ({ refundedAmount }: Sold) => cents(refundedAmount ?? 0);
const priceOf = ({ cart, bookableItemId }: Pick<Sold, 'cart' | 'bookableItemId'>) =>
  cart ? A_MAT * cart[0].quantity : CLASSES[String(bookableItemId)];
const totalOf = (some: readonly Booking[]) => sum(some.map(priceOf));
/** As the app prepares it. */
const priced = <T extends Booking>(one: T) => ({ ...one, bookableItem: { ...one.bookableItem, price: priceOf(one) / 100 } });

/** Ann, the staff, and what they know. Ben and eve want the same classes. */
class Story {
  bank: Bank = 'answers';
  server;
  private made = 0;
  /** The form on which she books, until she hears that it is paid. */
  form: string | null = null;
  payAgain = async () => {};
  refundAgain = async () => {};
  /** What staff have asked to give back, by the record and by what had gone back as they looked: whether they have heard that it is done. */
  readonly refunds = new Map<string, Map<number, boolean>>();
  readonly cash: string[] = [];

  constructor(
    private readonly opened: Awaited<ReturnType<typeof shop>>,
    private readonly disk: MemoryDisk,
    private readonly till = business(disk).payments,
  ) {
    this.server = startServer(disk, till, () => this.bank);
  }

  endServer(): void {
    this.server.end();
    this.server = startServer(this.disk, this.till, () => this.bank);
  }

  async wait(milliseconds: number): Promise<void> {
    vi.setSystemTime(Date.now() + milliseconds);
    await this.server.jobs.tick();
  }

  get held(): Held[] {
    const { own } = this.server;
    const of = (uid: string) => KINDS.flatMap((kind) => own.readList<Sold>(SOLD[kind].own(uid)).map((one) => ({ ...one, kind, uid })));
    return ['ann', 'ben'].flatMap(of);
  }

  private pathsOf = ({ kind, id, uid }: Pick<Held, 'kind' | 'id' | 'uid'>) =>
    [SOLD[kind].desk, SOLD[kind].own(uid)].map((path) => `${path}/${id}`);

  /** A device sends again what the server has not stored before it ended. */
  write = (work: (batch: RecordBatch) => void): Promise<void> => this.server.own.batch(work).catch(() => this.write(work));

  send = (kind: Kind, records: { id: string }[], uid = 'ann') =>
    this.write((batch) => records.forEach((one) => this.pathsOf({ kind, id: one.id, uid }).forEach((path) => batch.replace(path, one))));

  change(one: Held, fields: Partial<Sold>): Promise<void> {
    const copies = () => this.pathsOf(one).filter((path) => this.server.own.documents.get(path));
    return this.write((batch) => copies().forEach((path) => batch.update(path, fields)));
  }

  mats = (name: string, which: number) => this.opened.purchase('ann', name + ++this.made, 1 + (which % 2));

  classes(which: number, uid = 'ann') {
    const some = this.opened.bookings(uid).filter((_, place) => ((which % 7) + 1) & (1 << place));
    const made = ++this.made;
    return some.map((one) => priced({ ...one, id: one.id + made }));
  }

  pay(kind: Kind, id: string, amount: number, records?: (Order | Booking)[], uid = 'ann'): Promise<void> {
    this.payAgain = async () => {
      const answer = await this.opened.charge(uid, kind, id, amount, { ...none, records }, this.server.context);
      if (answer.id) this.form = null;
    };
    return this.payAgain();
  }

  payForm(which: number): Promise<void> {
    const classes = this.classes(which);
    this.form ??= classes[0].id;
    return this.pay('booking', this.form, totalOf(classes), classes);
  }

  async takeLess({ id }: Held): Promise<void> {
    const meta = { type: 'product', location: 'north' };
    const body = { uid: 'ann', amount: REDUCED, sourceId: this.opened.cards['ann'], meta, paidFor: id, sale: none };
    await cardCalls.chargeSubordinateSource({ uid: 'sam', body }, this.server.context);
  }

  async takeCash(one: Held): Promise<void> {
    const paid = one.kind === 'product' ? { paymentType: 'cash' } : { paymentMethod: 'cash', paymentAmount: priceOf(one) / 100 };
    await this.change(one, { paid: true, ...paid });
    await turn().then(turn); // her card payment may have been noted in the same moment
    if (!cardPayment(this.server.own, one.kind, one.id)) this.cash.push(one.id);
  }

  refund(one: Held): Promise<void> {
    const [asked, refundedBefore] = [this.refunds.get(one.id) ?? new Map<number, boolean>(), backOf(one)];
    this.refunds.set(one.id, asked);
    this.refundAgain = async () => {
      asked.set(refundedBefore, asked.get(refundedBefore) ?? false);
      const body = { chargeId: one.chargeId, refundAmount: A_BIT, refundedBefore, paidFor: one.id };
      if (!(await this.opened.refund('sam', body, this.server.context))) asked.set(refundedBefore, true);
    };
    return this.refundAgain();
  }

  async archive(one: Held): Promise<void> {
    const { documents, newId } = this.server.own;
    const stored = documents.get(this.pathsOf(one)[0]);
    if (!stored) return;
    const [name, present] = [`${SOLD[one.kind].archive}/${newId()}`, stored.path].map((path) => toName(documents.project, path));
    const isUnchanged = { updateTime: toTime(stored.updated) };
    await documents.commit([{ update: { name, fields: stored.fields } }, { delete: present, currentDocument: isUnchanged }]);
  }
}

type Happens = (story: Story, which: number) => unknown;
/** `which` chooses among all that she has and that it can happen to. */
const to =
  (fits: (one: Held) => boolean, work: (story: Story, one: Held) => unknown): Happens =>
  (story, which) => {
    const fitting = story.held.filter(fits);
    return fitting.length && work(story, fitting[which % fitting.length]);
  };

const STEPS: Record<string, Happens> = {
  'buys mats'(story, which) {
    const order = story.mats('bought', which);
    return story.pay('product', order.id, A_MAT * order.cart[0].quantity, [order]);
  },
  'orders mats': (story, which) => story.send('product', [story.mats('ordered', which)]),
  'books and pays'(story, which) {
    story.form = null;
    return story.payForm(which);
  },
  'books otherwise on the same form': (story, which) => story.form && story.payForm(which),
  'ben books and pays'(story, which) {
    const classes = story.classes(which, 'ben');
    return story.pay('booking', classes[0].id, totalOf(classes), classes, 'ben');
  },
  'books unpaid': (story, which) => story.send('booking', story.classes(which % 3)), // not the last class: on two devices at once she gets two places
  'eve books unpaid': (story, which) => story.send('booking', story.classes(which, 'eve'), 'eve'),
  'pays what was not paid': to(
    ({ paid }) => !paid,
    (story, one) => story.pay(one.kind, one.id, priceOf(one)),
  ),
  'pays again': (story) => story.payAgain(),
  'cancels a class': to(
    ({ kind, status }) => kind === 'booking' && status !== 'cancelled',
    (story, one) => story.change(one, { status: 'cancelled', cancelledBy: 'user' }),
  ),
  'staff give a bit back': to(
    (one) => isByCard(one) && backOf(one) + A_BIT <= paidFor(one),
    (story, one) => story.refund(one),
  ),
  'staff try that again': (story) => story.refundAgain(),
  'staff take cash': to(
    ({ paid, status }) => !paid && status !== 'cancelled',
    (story, one) => story.takeCash(one),
  ),
  'staff take less from her card': to(
    ({ paid, kind }) => !paid && kind === 'product',
    (story, one) => story.takeLess(one),
  ),
  'staff archive': to(
    () => true,
    (story, one) => story.archive(one),
  ),
  'staff change a price': (story, which) => story.write((batch) => batch.update(`${PRODUCT.path}/mat`, { basePrice: which })),
  'staff delete a class'(story, which) {
    const yoga = story.server.own.read<Bookable>(`${BOOKABLE.path}/yoga`);
    const left = yoga?.recurringOptions.bookableItems.filter(({ id }, place) => place !== which || id === 'c');
    return story.write((batch) => batch.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': left }));
  },
  'the server ends, and another one starts': (story) => story.endServer(),
  'a minute goes by': (story) => story.wait(MINUTE),
};

/** Each story has some of the steps only, so that these meet more often. */
const anyStory = fc.subarray(Object.keys(STEPS), { minLength: 4 }).chain((some) => {
  const bank = fc.oneof(fc.constant(BANK[0]), fc.constantFrom(...BANK));
  const step = fc.record({ happens: fc.constantFrom(...some), which: fc.nat(6), bank, secondsLater: fc.nat(9) });
  return fc.array(step, { minLength: 1, maxLength: 12, size: 'max' });
});

it('charges what the records say, once, whatever becomes of the server and the card provider', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: time });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const before = new MemoryDisk();
  const opened = await shop(business(before), { autoRefundOnUserCancelPercentage: 50 });
  await opened.own.batch((batch) => {
    batch.replace(userPath('sam'), blankUser('sam', 'sam@example.com', time));
    batch.replace(`${membershipsPath('sam')}/staff-north`, staffNotices('north'));
    batch.replace(`${REWARD_PROGRAM.path}/card`, { ...REWARD_PROGRAM.blank(), name: 'card' });
  });
  const yoga = opened.own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  for (const item of yoga.recurringOptions.bookableItems) item.price = CLASSES[item.id] / 100;
  await opened.own.replace(`${BOOKABLE.path}/yoga`, yoga);
  await opened.jobs.settled();
  await opened.charge('ann', 'booking', 'a', totalOf(opened.bookings('ann')), { ...none, records: opened.bookings('ann').map(priced) });
  yoga.recurringOptions.bookableItems[2].capacity = PLACES;
  await opened.own.replace(`${BOOKABLE.path}/yoga`, yoga);
  await opened.store('ordered', opened.purchase('ann', 'ordered'));
  await opened.jobs.tick();
  await opened.jobs.stop();

  const play = fc.asyncProperty(anyStory, async (steps) => {
    vi.setSystemTime(+time + HOUR);
    const disk = new MemoryDisk(before);
    const till = business(disk).payments;
    const story = new Story(opened, disk, till);
    const all = [];
    for (const { happens, which, bank, secondsLater } of steps) {
      story.bank = bank;
      all.push(Promise.resolve(STEPS[happens](story, which)).catch(() => {}));
      await pass(secondsLater);
    }
    story.bank = 'answers';
    await passUntil(Promise.all(all));
    for (const rest of [MINUTE, MINUTE, DAY, MINUTE]) await passUntil(story.wait(rest));
    story.server.end();

    const { held, refunds, cash } = story;
    const { own } = story.server;
    const charges = (await till.charges({ limit: 99 })).data.filter(({ paid }) => paid);
    const byCard = held.filter(isByCard);
    const keptOf = (charge: string) => sum(byCard.filter(({ chargeId }) => chargeId === charge).map((one) => paidFor(one) - backOf(one)));
    expect(charges.map(({ id }) => keptOf(id))).toEqual(charges.map(({ amount, amount_refunded }) => amount - amount_refunded));
    for (const one of byCard) {
      const { id, kind, chargeId, refundedAmount } = one;
      expect(charges.map((charge) => charge.id)).toContain(chargeId);
      expect(cash).not.toContain(id);
      expect([priceOf(one), ...(kind === 'product' ? [REDUCED] : [])]).toContain(paidFor(one));
      const copies = copiesOf(own, kind, id, one.uid).map((path) => own.read(path));
      expect(copies).toMatchObject(Array(2).fill({ paid: true, chargeId, refundedAmount }));

      // What staff have not heard of may have been done.
      const asked = [...(refunds.get(id)?.values() ?? [])];
      const given = [0, ...asked].map((_, times) => times * A_BIT).slice(asked.filter((isDone) => isDone).length);
      const half = one.status === 'cancelled' ? paidFor(one) / 2 : 0;
      expect(given.map((bits) => (bits + half <= paidFor(one) ? bits + half : bits))).toContain(backOf(one));
    }

    const coming = own.readList<Booking>(BOOKINGS).filter(({ bookableItemId, status }) => bookableItemId === 'c' && status === 'confirmed');
    expect(coming.length).toBeLessThanOrEqual(PLACES);

    const bought = held.filter(({ id }) => id.startsWith('bought')).map(({ cart }) => cart?.[0].quantity);
    expect(own.read(rewardCountsPath('ann')) ?? { card: 0 }).toMatchObject({ card: sum(bought) });
    const [onDesk, archived] = (['desk', 'archive'] as const).map((place) => sum(KINDS.map((kind) => own.ids(SOLD[kind][place]).length)));
    const news = own.ids(noticesPath('sam')).length;
    expect(news).toBeGreaterThanOrEqual(onDesk); // staff may archive something before they are told of it
    expect(news).toBeLessThanOrEqual(onDesk + archived);
    expect(['openSales', 'openRefunds'].flatMap((open) => own.ids(open))).toEqual([]);
  });
  await fc.assert(play, stories(100));
}, 3600_000);

import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../src/records/bookable';
import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../../src/records/booking';
import { BOOKING_PLACEHOLDERS } from '../../src/records/booking-placeholder';
import { BOOKING_TIMES } from '../../src/records/booking-time';
import { CHECKOUT_SETTINGS } from '../../src/records/checkout-settings';
import { blankDiscountCode } from '../../src/records/discount-code';
import { LOCATION } from '../../src/records/location';
import { blankShippingAddress, type Order, ORDERS, ORDERS_ARCHIVE } from '../../src/records/order';
import { WEEKDAYS } from '../../src/records/opening-hours';
import { PRODUCT } from '../../src/records/product';
import { PRODUCT_OPTION, type ProductOption } from '../../src/records/product-option';
import { REWARD_PROGRAM, rewardCountsPath } from '../../src/records/reward-program';
import { SHIPPING_METHOD, type ShippingMethod } from '../../src/records/shipping-method';
import { membershipsPath, userPath, type UserRecord } from '../../src/records/user';
import { USER_GROUP } from '../../src/records/user-group';
import { DAY, HOUR, MINUTE } from '../../src/rules/duration';
import type { Context, Records } from '../context';
import { cardCalls } from '../functions/cards';
import { HttpError } from '../http';
import { noteForgottenCharges } from './charge';
import { paymentPath } from './sold';
import { shop } from './testing';

afterEach(() => vi.useRealTimers());

const none = { inappFeesApplied: 0, tip: 0 };

/** The next charge is made, and nobody hears of it. */
function loseAnswer({ payments }: Context): void {
  const bank = payments.charge;
  vi.spyOn(payments, 'charge').mockImplementationOnce(async (wanted) => {
    await bank(wanted);
    throw new Error('No connection.');
  });
}

it('sells at the price of the store, or at the one that a cart was filled with lately', async () => {
  const { context, own, jobs, clock, cards, charge, charged, purchase, bookings, store } = await shop();
  for (const basePrice of [0, 23]) {
    await own.update(`${PRODUCT.path}/mat`, { basePrice }); // staff are still setting it up
    await jobs.settled();
  }
  const buy = (id: string, amount: number, changes: Partial<Order> = {}) =>
    charge('ann', 'product', id, amount, { ...none, records: [{ ...purchase('ann', id), ...changes }] });
  const [line] = purchase('ann', '').cart;
  const free = { ...line, price: 0, product: { ...line.product, price: 0, basePrice: 0 } };
  expect(await buy('1', 100, { price: 1, cart: [free] })).toMatch(/costs more by now: \$23/);
  expect(await buy('1', 100, { price: 1, cart: [{ ...free, product: { ...free.product, title: 'massage gun' } }] })).toMatch(/not offered/);
  const bare = { ...line, product: { id: 'mat', title: 'mat', options: [] } } as never;
  expect(await buy('1', 2300, { cart: [bare] })).toMatchObject({ amount: 2300, currency: 'nzd' });

  // Card fees belong to the checkout: what is sold at once costs none.
  await own.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), applyPaymentSurchage: true, surchage: 0.5 });
  expect(await buy('2', 2300)).toMatch(/costs more by now: \$23.5/);
  await own.update(`${PRODUCT.path}/mat`, { instantPurchase: true });
  const [booking] = bookings('ann');
  expect(await charge('ann', 'booking', 'a', 2400, { ...none, records: [{ ...booking, cart: [line] } as Booking] })).toMatch(/\$24.5/);

  await jobs.settled();
  for (const change of [{ title: 'yoga mat', basePrice: 28 }, { basePrice: 30 }]) await own.update(`${PRODUCT.path}/mat`, change);
  await jobs.settled();
  expect(await buy('2', 2300)).toMatchObject({ amount: 2300 });
  const between = { ...line, price: 28, product: { ...line.product, title: 'yoga mat', basePrice: 28 } };
  expect(await buy('28', 2800, { cart: [between] })).toMatchObject({ amount: 2800 });
  clock.advance(31 * DAY);
  expect(await buy('3', 2300)).toMatch(/not offered/);

  // Who leaves out what has to be chosen leaves out its price.
  await own.replace(`${PRODUCT_OPTION.path}/long`, { ...PRODUCT_OPTION.blank(), name: 'long', category: 'size', price: 50 });
  await own.update(`${PRODUCT.path}/mat`, { title: 'mat', options: ['long'], mandatoryCategorySelect: true });
  await jobs.settled();
  expect(await buy('3', 3000)).toMatchObject({ amount: 3000 }); // his cart is older
  clock.advance(31 * DAY);
  expect(await buy('5', 3000)).toMatch(/not offered/);

  await store('4', purchase('ann', '4'));
  const call = { uid: 'ann', amount: 1500, sourceId: cards['ann'], meta: { type: 'product', location: 'north' }, paidFor: '4', sale: none };
  await cardCalls.chargeSubordinateSource({ uid: 'sam', body: call }, context); // staff reduce a price
  expect((await charged()).map(([amount]) => amount)).toEqual([1500, 3000, 2800, 2300, 2300]);
  await jobs.stop();
});

it('sells what was put into a cart before staff changed it, though its options alone made its price, and are offered no more', async () => {
  const { own, jobs, charge, purchase } = await shop();
  const long = { ...PRODUCT_OPTION.blank(), id: 'long', name: 'long', category: 'size', price: 50 };
  for (const id of ['long', 'short']) await own.replace(`${PRODUCT_OPTION.path}/${id}`, { ...long, name: id });
  const first = { basePrice: 0, options: ['long', 'short'], mandatoryCategorySelect: true };
  for (const change of [first, { title: 'yoga mat' }, { basePrice: 5, options: ['short'] }, { options: [] }]) {
    await own.update(`${PRODUCT.path}/mat`, change);
    await jobs.settled();
  }
  await own.remove(`${PRODUCT_OPTION.path}/long`);
  await jobs.settled();
  const order = purchase('ann', 'o');
  const cart = order.cart.map((line) => ({ ...line, product: { ...line.product, basePrice: 0, options: [long] } }));
  expect(await charge('ann', 'product', 'o', 5000, { ...none, records: [{ ...order, cart }] })).toMatchObject({ amount: 5000 });
  await jobs.stop();
});

it('grants a code for a first purchase once, whatever its customer writes about himself', async () => {
  const { own, jobs, charge, purchase, store } = await shop();
  const first = { ...blankDiscountCode(), code: 'HELLO', percentage: 10, firstPurchase: true };
  await own.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), discountCodes: [first] });
  const order = (id: string) => ({ ...purchase('ann', id), price: 20.7, discountCode: first, time: new Date(0) });
  for (const id of ['first', 'second']) await store(id, order(id));
  expect(await charge('ann', 'product', 'second', 2070, none)).toMatch(/costs more by now: \$23/);
  expect(await charge('ann', 'product', 'second', 2300, none)).toMatchObject({ amount: 2300 });
  expect(await charge('ann', 'product', 'first', 2070, none)).toMatchObject({ amount: 2070 });
  await own.replace(`${ORDERS_ARCHIVE}/x`, { ...order('old'), uid: 'ben' });
  expect(await charge('ben', 'product', 'new', 2070, { ...none, records: [order('new')] })).toMatch(/costs more by now: \$23/);
  expect(await charge('ben', 'product', 'old', 2070, none)).toMatchObject({ amount: 2070 });
  await own.update(userPath('ann'), { lastPurchase: null });
  expect(await charge('ann', 'product', 'third', 2070, { ...none, records: [order('third')] })).toMatch(/costs more by now: \$23/);
  await jobs.stop();
});

it('asks for the shipping that the store requires, but not of a cart that goes free at its own price, whatever its things have cost before', async () => {
  const { own, jobs, charge, purchase } = await shop();
  const hurdle = { makeFreeIfOverPriceHurdle: true, freeShippingPriceHurdle: 24 };
  const post = { ...SHIPPING_METHOD.blank(), id: 'post', name: 'post', price: 10, ...hurdle };
  await own.replace(`${SHIPPING_METHOD.path}/post`, post);
  await jobs.settled();
  await own.update(`${PRODUCT.path}/mat`, { basePrice: 24 });
  await jobs.settled();
  await own.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), requireShippingSelection: true });
  const buy = (id: string, basePrice: number, amount: number, shippingMethod: ShippingMethod | null = post) => {
    const [line] = purchase('ann', id).cart;
    const cart = [{ ...line, product: { ...line.product, basePrice } }];
    const shippingAddress = { ...blankShippingAddress(), id: 'home' };
    return charge('ann', 'product', id, amount, { ...none, records: [{ ...purchase('ann', id), cart, shippingMethod, shippingAddress }] });
  };
  expect(await buy('1', 24, 2400)).toMatchObject({ amount: 2400 });
  expect(await buy('2', 23, 2400)).toMatch(/costs more by now: \$33/);
  expect(await buy('2', 23, 2300, null)).toMatch(/not offered/);
  await own.update(`${PRODUCT.path}/mat`, { instantPurchase: true });
  expect(await buy('2', 23, 2300, null)).toMatchObject({ amount: 2300 });
  await jobs.stop();
});

it('takes the price of a booking that its customer has read, though staff have renamed the class and made it dearer meanwhile', async () => {
  const { own, jobs, clock, charge, bookings } = await shop();
  await jobs.settled();
  const [first, second, third] = bookings('ann');
  const pay = (booking: Booking & { id: string }, amount: number) =>
    charge('ann', 'booking', booking.id, amount, { ...none, records: [booking] });
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const startTime = new Date(+first.startTime! + 20_000); // whoever makes a class anew does so with the seconds of the clock
  const dearer = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, name: 'flow', price: 30, startTime }));
  await own.update(`${BOOKABLE.path}/yoga`, { name: 'vinyasa', 'recurringOptions.bookableItems': dearer });
  await jobs.settled();
  expect(await pay(first, 2400)).toMatchObject({ amount: 2400 });
  expect(await pay({ ...second, bookableName: 'massage' }, 2400)).toMatch(/not offered/);
  const now = { ...second, bookableName: 'vinyasa', bookableItem: { ...second.bookableItem, name: 'flow' } };
  expect(await pay(now, 2400)).toMatch(/costs more by now: \$30/);
  clock.advance(31 * DAY);
  expect(await pay(third, 2400)).toMatch(/not offered/);
  await jobs.stop();
});

const cheap = (booking: Booking & { id: string }) => ({ ...booking, bookableItem: { ...booking.bookableItem, price: 1 } });

it('judges an unpaid booking once, by what was offered when it was made', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { own, jobs, clock, charge, bookings } = await shop();
  const [honest, forged, late] = bookings('ann');
  const reduced = { ...cheap(honest), id: 'reduced', mode: 'pos' as const }; // at the counter
  const write = (booking: Booking) =>
    own.batch((batch) => [BOOKINGS, customerBookingsPath('ann')].forEach((path) => batch.replace(`${path}/${booking.id}`, booking)));
  await write(honest);
  await write(reduced);
  await write(cheap(forged));
  for (const id of ['soon', 'archived']) await write({ ...honest, id });
  const unnoted = 'ü'.repeat(200); // the server's note about it has too long a name to be stored
  await write({ ...cheap(honest), id: unnoted });
  await jobs.settled();
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const dearer = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, name: 'renamed', price: 40 }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': dearer });
  for (const id of ['a', 'soon']) await own.update(`${BOOKINGS}/${id}`, { status: 'confirmed' });
  await jobs.settled();
  expect(await charge('ann', 'booking', 'soon', 2400, none)).toMatchObject({ amount: 2400 });
  vi.setSystemTime(Date.now() + 2 * DAY);
  expect(await charge('ann', 'booking', 'a', 2400, none)).toMatchObject({ amount: 2400 });
  expect(await charge('ann', 'booking', 'reduced', 100, none)).toMatchObject({ amount: 100 });
  expect(await charge('ann', 'booking', 'b', 100, none)).toMatch(/costs more by now: \$24. Please ask our staff/);
  expect(await charge('ann', 'booking', unnoted, 100, none)).toMatch(/costs more by now: \$24/);
  await own.update(`${BOOKINGS}/b`, { status: 'cancelled' });
  expect(await charge('ann', 'booking', 'b', 2400, none)).toMatch(/has been cancelled/);
  for (const path of [BOOKINGS, customerBookingsPath('ann')]) await own.remove(`${path}/b`);
  await jobs.settled();
  await write({ ...late, id: 'b', bookableItem: { ...late.bookableItem, name: 'renamed', price: 1 } }); // under the id of another one
  expect(await charge('ann', 'booking', 'b', 100, none)).toMatch(/costs more by now: \$40/);
  await own.replace(`${BOOKINGS_ARCHIVE}/1`, { ...honest, id: 'archived' });
  await own.remove(`${BOOKINGS}/archived`);
  clock.advance(40 * DAY);
  await jobs.tick();
  expect(await charge('ann', 'booking', 'archived', 2400, none)).toMatchObject({ amount: 2400 });
  await jobs.stop();
});

it('charges nobody for a class that staff have ended, and asks for one that has taken place though it is cleared away', async () => {
  const { own, jobs, clock, charge, bookings } = await shop();
  const [booking] = bookings('ann');
  for (const path of [BOOKINGS, customerBookingsPath('ann')]) await own.replace(`${path}/a`, booking);
  await jobs.settled();
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': [] });
  await jobs.settled();
  expect(await charge('ann', 'booking', 'a', 2400, none)).toMatch(/not offered/);
  clock.advance(4 * DAY);
  expect(await charge('ann', 'booking', 'a', 2400, none)).toMatchObject({ amount: 2400 });
  await jobs.stop();
});

it('charges nobody for a place that somebody else has taken since it was chosen, but for one on the waiting list', async () => {
  const { own, jobs, charge, charged, bookings } = await shop();
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const small = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, capacity: 1 }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': small });
  const buy = (uid: string, changes: Partial<Booking> = {}) => {
    const [booking] = bookings(uid); // which knows of no limit
    const record = { ...booking, status: 'confirmed', ...changes, id: `${uid}1` };
    return charge(uid, 'booking', record.id, 2400, { ...none, records: [record as Booking] });
  };
  const refused = expect.stringMatching(/last place/);
  expect(await Promise.all([buy('ben'), buy('ann')])).toMatchObject([{ amount: 2400 }, refused]);
  expect(await buy('ann')).toEqual(refused);
  expect(await buy('ann', { status: 'request' })).toMatchObject({ amount: 2400 });
  for (const closed of [{ capacity: 0 }, { capacity: null, full: true }]) {
    await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': small.map((item) => ({ ...item, ...closed })) });
    expect(await buy('eve')).toEqual(refused);
  }
  await own.update(`${BOOKABLE.path}/yoga`, { disabled: true });
  expect(await buy('eve', { status: 'request' })).toMatch(/no longer be booked/);
  expect(await charged()).toHaveLength(2);
  await jobs.stop();
});

it('gives the last place to one of those who send in the same moment, or to who is just paying for it', async () => {
  const { own, jobs, charge, bookings } = await shop();
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const small = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, capacity: 1 }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': small });
  const [monday, tuesday] = bookings('').map((booking) => ({ ...booking, status: 'confirmed' as const }));
  const send = (uid: string, booking: Booking, mode: Booking['mode'] = 'user') =>
    own.batch((batch) => {
      const record = { ...booking, uid, mode, id: uid + booking.id };
      for (const path of [BOOKINGS, customerBookingsPath(uid)]) batch.replace(`${path}/${record.id}`, record);
    });
  const statuses = (...ids: string[]) => ids.map((id) => own.read<Booking>(`${BOOKINGS}/${id}`)?.status);
  const paying = charge('ben', 'booking', 'ben', 2400, { ...none, records: [{ ...tuesday, id: 'ben' }] });
  await Promise.all([paying, send('ann', monday), send('eve', monday), send('eve', tuesday)]);
  await jobs.settled();
  expect(statuses('anna', 'evea', 'ben', 'eveb')).toEqual(['confirmed', 'request', 'confirmed', 'request']);
  expect(own.read(`${customerBookingsPath('eve')}/evea`)).toMatchObject({ status: 'request' });
  await own.update(`${BOOKINGS}/evea`, { status: 'confirmed' }); // staff let more in
  await send('sam', monday, 'pos');
  await jobs.settled();
  expect(statuses('evea', 'sama')).toEqual(['confirmed', 'confirmed']);
  await jobs.stop();
});

it('sells no place that somebody has just got unpaid, though nothing shows that yet', async () => {
  const { own, jobs, charge, bookings } = await shop();
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const small = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, capacity: 1 }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': small });
  await jobs.settled();
  const [monday] = bookings('').map((booking) => ({ ...booking, status: 'confirmed' as const }));
  const { replace } = own;
  const answers: unknown[] = [];
  vi.spyOn(own, 'replace').mockImplementation(async (path, record) => {
    if (path === `${BOOKING_TIMES}/eve`)
      answers.push(await charge('ann', 'booking', 'ann', 2400, { ...none, records: [{ ...monday, id: 'ann' }] }));
    return replace(path, record);
  });
  await replace(`${BOOKINGS}/eve`, { ...monday, uid: 'eve', id: 'eve' });
  await jobs.settled();
  expect(answers).toEqual([expect.stringMatching(/last place/)]);
  await jobs.stop();
});

it('sells the last place once, also while a late payment is being noted, and when the server ends right after that', async () => {
  const { context, own, jobs, charge, bookings } = await shop();
  await jobs.stop();
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const small = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, capacity: 1 }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': small });
  const buy = (uid: string, place: number) => {
    const booking = { ...bookings(uid)[place], id: uid + place, status: 'confirmed' as const };
    return charge(uid, 'booking', booking.id, 2400, { ...none, records: [booking] });
  };
  const { payments } = context;
  const { charge: bank } = payments;
  vi.spyOn(payments, 'charge').mockImplementationOnce(async (wanted) => {
    await bank(wanted);
    throw new Error('No answer.');
  });
  expect(await buy('ann', 0)).toBe('No answer.');
  const { batch } = own;
  const answers: unknown[] = [];
  const storing = vi.spyOn(own, 'batch').mockImplementationOnce(async (work) => {
    answers.push(await buy('ben', 0));
    return batch(work);
  });
  await noteForgottenCharges(context);
  storing.mockImplementationOnce(async (work) => {
    await batch(work);
    throw new Error('The server has ended.');
  });
  answers.push(await buy('ann', 1), await buy('ben', 1));
  const refused = expect.stringMatching(/last place/);
  expect(answers).toEqual([refused, 'The server has ended.', refused]);
  expect(own.ids(BOOKINGS)).toEqual(['ann0', 'ann1']);
});

it('charges nobody for an appointment whose time somebody else has taken since it was chosen, and lets him ask for it unpaid', async () => {
  const { context, own, jobs, clock, charge, charged, bookings } = await shop();
  const hour = { ...NEW_ITEMS.ongoing('hour'), price: 24, bookingLength: 1 };
  const massage: Bookable = { ...BOOKABLE.blank(), name: 'massage', type: 'ongoing' };
  massage.ongoingOptions.bookableItems = [hour];
  const ahead = +bookings('ben')[0].startTime! - +clock.now();
  massage.prohibitBookingXMinsPrior = ahead / MINUTE + 1; // it has come too near since
  await own.replace(`${BOOKABLE.path}/massage`, massage);
  const booked = (uid: string, later: number) => {
    const [yoga] = bookings(uid);
    const at = { bookable: massage, bookableId: 'massage', bookableName: 'massage', bookableItem: hour, bookableItemId: 'hour' };
    return { ...yoga, ...at, id: uid + later, startTime: new Date(+yoga.startTime! + later), status: 'confirmed' as const };
  };
  const buy = (uid: string, later = 0) => charge(uid, 'booking', uid + later, 2400, { ...none, records: [booked(uid, later)] });
  const paid = { amount: 2400 };
  expect(await Promise.all([buy('ben'), buy('ann'), buy('ben', DAY)])).toMatchObject([paid, expect.stringMatching(/has been taken/), paid]);
  const asked = { ...booked('ann', 0), id: 'asked', status: 'request' as const };
  expect(await charge('ann', 'booking', 'asked', 2400, { ...none, records: [asked] })).toMatch(/has been taken/);
  expect(await buy('ann', -ahead)).toMatch(/no longer be booked/); // the time has passed

  loseAnswer(context);
  await buy('ann', 5 * DAY);
  clock.advance(3 * MINUTE); // by now it is kept for her no longer
  await own.replace(`${BOOKINGS}/sent`, { ...booked('ben', 5 * DAY), id: 'sent' });
  await jobs.settled();
  await jobs.tick();
  expect(await charged()).toContainEqual([2400, 2400]);

  const closed = WEEKDAYS.map((day) => ({ id: day, name: 'holiday', day, start: '0:0', duration: 24 * 60 }));
  await own.update(`${BOOKABLE.path}/massage`, {
    'ongoingOptions.recurringUnavailable': closed,
    prohibitBookingXMinsPrior: (9 * DAY) / MINUTE,
  });
  const sent = [0, 2 * DAY, 3 * DAY].map((later) => booked('eve', later)); // chosen before staff changed that
  const start = sent[2].startTime as Date;
  await own.replace(`${BOOKING_PLACEHOLDERS}/caller`, { start, end: new Date(+start + HOUR), bookable: 'massage' });
  for (const booking of sent) await own.replace(`${BOOKINGS}/${booking.id}`, booking);
  await jobs.settled();
  expect(sent.map(({ id }) => own.read<Booking>(`${BOOKINGS}/${id}`)?.status)).toEqual(['request', 'confirmed', 'request']);
  await jobs.stop();
});

it('lets who has ordered at a location that staff have deleted since pay at the one that is left', async () => {
  const { own, jobs, charge, purchase, store } = await shop();
  const [sent, unsaved] = ['1', '2'].map((id) => ({ ...purchase('ann', id), location: 'south' }));
  await store('1', sent);
  await own.remove(`${LOCATION.path}/south`);
  await jobs.settled();
  for (const records of [[], [unsaved]])
    expect(await charge('ann', 'product', records[0]?.id ?? '1', 2300, { ...none, records })).toMatchObject({ currency: 'nzd' });
  await jobs.stop();
});

it('takes nothing twice from who starts the app again while his bank thinks, and buys anew', async () => {
  const { own, jobs, charge, charged, purchase } = await shop();
  const red = { ...PRODUCT_OPTION.blank(), id: 'red', name: 'red' };
  await own.replace(`${PRODUCT_OPTION.path}/red`, red);
  await own.update(`${PRODUCT.path}/mat`, { options: ['red'] });
  await own.replace(`${PRODUCT.path}/rug`, { ...own.read(`${PRODUCT.path}/mat`) });
  const buy = (id: string, product = 'mat', options = [] as ProductOption[]) => {
    const order = purchase('ann', id);
    const cart = order.cart.map((line) => ({ ...line, product: { ...line.product, id: product, options } }));
    return charge('ann', 'product', id, 2300, { ...none, records: [{ ...order, cart }] });
  };
  const [paid, refused] = [{ amount: 2300 }, expect.stringMatching(/earlier payment has arrived/)];
  const purchases = [buy('1'), buy('2'), buy('3', 'rug'), buy('4', 'mat', [red])];
  expect(await Promise.all(purchases)).toMatchObject([paid, refused, paid, paid]);
  expect(await buy('2')).toMatchObject(paid); // he wants another one
  expect(await charged()).toHaveLength(4);
  await jobs.stop();
});

it('takes nothing twice from who starts the app again after a try that had no answer', async () => {
  const { context, own, jobs, charge, charged, bookings } = await shop();
  const [booking] = bookings('ann');
  const buy = (id: string) => charge('ann', 'booking', id, 2400, { ...none, records: [{ ...booking, id }] });
  loseAnswer(context);
  vi.spyOn(context.payments, 'payment').mockRejectedValueOnce(new Error('Still no connection.'));
  expect([await buy('first'), await buy('second')]).toEqual(['No connection.', 'Still no connection.']);
  expect(await buy('second')).toMatch(/earlier payment has arrived/);
  expect([await charged(), own.ids(BOOKINGS)]).toEqual([[[2400, 0]], ['first']]);
  expect(await buy('second')).toMatchObject({ amount: 2400 }); // he brings somebody
  loseAnswer(context);
  await buy('third');
  await own.replace(`${BOOKINGS}/sent`, { ...booking, id: 'sent' });
  expect(await charge('ann', 'booking', 'sent', 2400, none)).toMatch(/earlier payment has arrived/);
  await jobs.stop();
});

it('notes a payment whose answer was lost a minute later, or gives it back for what was paid at the counter or cancelled since', async () => {
  const { context, own, jobs, cards, charge, charged, purchase, bookings, store } = await shop();
  const { payments } = context;
  const bank = payments.charge;
  const charging = vi.spyOn(payments, 'charge').mockImplementation(async (wanted) => {
    await bank(wanted);
    throw new Error('No connection.');
  });
  for (const id of ['paid', 'counter', 'reduced']) await store(id, purchase('ann', id));
  const [booking] = bookings('ann');
  await own.replace(`${BOOKINGS}/a`, booking);
  for (const tip of [0, 5]) await charge('ann', 'product', 'paid', 2300 + tip * 100, { ...none, tip }); // he tries again
  charging.mockRejectedValueOnce(new HttpError(402, 'Your card was declined.'));
  await charge('ann', 'product', 'paid', 2300, none); // with another card
  await charge('ann', 'product', 'counter', 2300, none);
  const meta = { type: 'product', location: 'north' };
  const byStaff = { uid: 'ann', amount: 1500, sourceId: cards['ann'], meta, paidFor: 'reduced', sale: none };
  await expect(cardCalls.chargeSubordinateSource({ uid: 'sam', body: byStaff }, context)).rejects.toThrow('No connection.');
  await charge('ann', 'product', 'reduced', 2300, none);
  await charge('ann', 'booking', 'a', 2400, none);
  await own.update(`${ORDERS}/counter`, { paid: true, paymentType: 'cash' });
  await own.update(`${BOOKINGS}/a`, { status: 'cancelled', cancelledBy: 'user' });
  for (let minute = 0; minute < 2; minute++) await jobs.tick();
  const paid = own.readList<Order>(ORDERS).map(({ id, paymentType, price }) => [id, paymentType, price]);
  expect(paid).toEqual([
    ['counter', 'cash', 23],
    ['paid', 'stripe', 23],
    ['reduced', 'stripe', 15],
  ]);
  expect((await charged()).sort()).toEqual([
    [1500, 0],
    [2300, 0],
    [2300, 2300],
    [2400, 2400],
  ]);
  await jobs.stop();
});

it('notes a payment whose answer was lost with what staff have given back of it since, or gives back the rest of what was cancelled', async () => {
  const { context, own, jobs, clock, charge, charged, refund, bookings } = await shop();
  const classes = bookings('ann');
  const cancelled = { ...classes[0], id: 'cancelled' };
  await own.replace(`${BOOKINGS}/cancelled`, cancelled);
  for (const [back, records] of [
    [700, [cancelled]],
    [3000, classes.slice(1)],
    [700, classes.slice(0, 1)],
  ] as const) {
    clock.advance(1); // of two charges at once none is the last
    loseAnswer(context);
    await charge('ann', 'booking', records[0].id, 2400 * records.length, { ...none, records: [...records] });
    const [{ id: chargeId }] = (await context.payments.charges({ limit: 1 })).data;
    await refund('sam', { chargeId, refundAmount: back, refundedBefore: 0 });
  }
  await own.update(`${BOOKINGS}/cancelled`, { status: 'cancelled' });
  await jobs.tick();
  const noted = own.readList<Booking>(BOOKINGS).map(({ id, paid, refundedAmount }) => [id, paid, refundedAmount]);
  expect(noted).toEqual([
    ['a', true, 7],
    ['b', true, 24],
    ['c', true, 6],
    ['cancelled', false, 0],
  ]);
  expect(await charged()).toEqual([
    [2400, 700],
    [4800, 3000],
    [2400, 2400],
  ]);
  await jobs.stop();
});

it('takes the payment of an order whatever staff call the step that it is at', async () => {
  const { jobs, charge, charged, purchase, store } = await shop();
  await store('1', { ...purchase('ann', '1'), status: 'cancelled' });
  expect(await charge('ann', 'product', '1', 2300, none)).toMatchObject({ amount: 2300 });
  expect(await charged()).toEqual([[2300, 0]]);
  await jobs.stop();
});

it('gives back what was paid at the counter too, though the bank refuses that for hours', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { context, own, jobs, clock, charge, charged, purchase, store } = await shop();
  await store('twice', purchase('ann', 'twice'));
  const { payments } = context;
  loseAnswer(context);
  await charge('ann', 'product', 'twice', 2300, none);
  await own.update(`${ORDERS}/twice`, { paid: true, paymentType: 'cash' });
  const refusing = vi.spyOn(payments, 'refund').mockRejectedValue(new HttpError(400, 'Your balance is too low.'));
  clock.advance(2 * HOUR);
  await jobs.tick();
  refusing.mockRestore();
  await jobs.tick();
  expect(await charged()).toEqual([[2300, 2300]]);
  await jobs.stop();
});

it('notes a payment on an order that comes from a backup when its customer tries to pay again, or gives it back when staff ask for less', async () => {
  const { context, own, jobs, cards, charge, charged, purchase, store } = await shop();
  await store('1', purchase('ann', '1'));
  const { id: chargeId } = await charge('ann', 'product', '1', 2300, none);
  await jobs.stop();
  const restore = async () => {
    await own.remove(paymentPath('product', '1'));
    await store('1', purchase('ann', '1'));
  };
  await restore();
  expect(await charge('ann', 'product', '1', 2300, none)).toMatchObject({ id: chargeId });
  expect([await charged(), own.readList(ORDERS)]).toMatchObject([[[2300, 0]], [{ paid: true, chargeId }]]);
  await restore();
  const body = { uid: 'ann', amount: 1500, sourceId: cards['ann'], meta: { type: 'product' }, paidFor: '1', sale: none };
  const less = () => cardCalls.chargeSubordinateSource({ uid: 'sam', body }, context);
  await expect(less()).rejects.toThrow(/has gone back/);
  expect(await less()).toMatchObject({ amount: 1500 });
  expect(await charged()).toEqual([
    [1500, 0],
    [2300, 2300],
  ]);
});

it('keeps a payment that it has noted, though its customer has made the order so large that it takes nothing more', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { context, own, jobs, charge, charged, purchase, store } = await shop();
  await store('large', purchase('ann', 'large'));
  loseAnswer(context);
  await charge('ann', 'product', 'large', 2300, none);
  const full = vi.spyOn(own, 'update').mockRejectedValue(new Error('A document holds at most 1 MB.'));
  await jobs.tick();
  full.mockRestore();
  expect(await charged()).toEqual([[2300, 0]]);
  await jobs.stop();
});

it('takes nothing twice from who pays for three classes on one device and for one of them on another', async () => {
  const { jobs, charge, bookings } = await shop();
  const classes = bookings('ann');
  const answers = [classes, classes.slice(1, 2)].map((records) =>
    charge('ann', 'booking', records[0].id, 2400 * records.length, { ...none, records }),
  );
  expect(await Promise.all(answers)).toMatchObject([{ amount: 7200 }, expect.stringMatching(/earlier payment of \$72/)]);
  await jobs.stop();
});

it('books what a payment was made for though its answer was lost, whatever its customer has chosen on the same form before and since', async () => {
  const { context, own, jobs, charge, charged, bookings } = await shop();
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  const small = yoga.recurringOptions.bookableItems.map((item) => ({ ...item, capacity: 1 }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': small });
  const [first, ...others] = bookings('ann').map((booking) => ({ ...booking, status: 'confirmed' as const }));
  const { payments } = context;
  const bank = payments.charge;
  const lost = new Error('No connection.');
  const asking = vi.spyOn(payments, 'charge').mockRejectedValueOnce(lost);
  asking.mockImplementationOnce(async (wanted) => {
    await bank(wanted);
    throw lost;
  });
  const pay = (records: Booking[]) => charge('ann', 'booking', 'form', 2400 * records.length, { ...none, records });
  expect([await pay([first]), await pay(others)]).toEqual([lost.message, lost.message]);
  expect(await pay([first, { ...others[0], id: 'again' }])).toMatch(/earlier payment has arrived/);
  expect(own.readList(BOOKINGS)).toMatchObject(['b', 'c'].map((id) => ({ id, paid: true, paymentAmount: 24 })));
  expect(await charged()).toEqual([[4800, 0]]);
  await jobs.stop();
});

it.each([
  ['one class when it had written down two', 2400, 2],
  ['two classes when it had written down one', 4800, 1],
])('gives back what an older server has charged for %s', async (_what, amount, written) => {
  const { context, own, jobs, cards, charged, bookings } = await shop();
  const records = bookings('ann').slice(0, written);
  const ids = records.map(({ id }) => id);
  await own.replace('openSales/booking_a', { kind: 'booking', uid: 'ann', amount: 2400 * written, ids, records, lines: [], ...none });
  const { stripeCustomerId } = own.read<UserRecord>(userPath('ann')) as UserRecord;
  const metadata = { type: 'booking', location: 'north', uid: 'ann', paidFor: 'a' } as const;
  const card = { customer: String(stripeCustomerId), source: cards['ann'] };
  await context.payments.charge({ ...card, amount, currency: 'nzd', metadata, paidFor: 'a' });
  await jobs.tick();
  expect([await charged(), own.ids(BOOKINGS)]).toEqual([[[amount, amount]], []]);
  await jobs.stop();
});

/** Each class has one place, and four stamps pay a half of it. */
async function offerForStamps(own: Records): Promise<void> {
  const yoga = own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable;
  for (const item of yoga.recurringOptions.bookableItems) Object.assign(item, { rewardClaimable: true, capacity: 1 });
  const terms = { rewardClaimable: true, rewardPrograms: ['card'], rewardCost: 4, rewardPercentageDiscount: 50 };
  await own.replace(`${BOOKABLE.path}/yoga`, { ...yoga, ...terms });
  await own.replace(`${REWARD_PROGRAM.path}/card`, REWARD_PROGRAM.blank());
}

it('gives back a payment whose answer was lost when its stamps, or the last place, have gone to something else since', async () => {
  const { context, own, jobs, charge, charged, bookings } = await shop();
  await offerForStamps(own);
  await own.replace(rewardCountsPath('ann'), { card: 6 });
  const buy = async (uid: string, booking: Booking, price: number) => {
    const record = { ...booking, id: uid + booking.id, status: 'confirmed' as const };
    await charge(uid, 'booking', record.id, price * 100, { ...none, records: [record] });
  };
  const claim = { program: 'card', cost: 4, percentage: 50 };
  const [monday, tuesday] = bookings('ann', { claim, claimed: true });
  const wednesday = bookings('ann')[2];
  for (const [first, then] of [
    [() => buy('ann', monday, 12), () => buy('ann', tuesday, 12)],
    [() => buy('ann', wednesday, 24), () => buy('ben', wednesday, 24)],
  ]) {
    loseAnswer(context);
    await first();
    await then();
  }
  await jobs.tick();
  expect([own.ids(BOOKINGS), own.read(rewardCountsPath('ann'))]).toMatchObject([['annb', 'benc'], { card: 2 }]);
  expect((await charged()).sort()).toEqual([
    [1200, 0],
    [1200, 1200],
    [2400, 0],
    [2400, 2400],
  ]);
  const other = { ...bookings('ann')[0], id: 'other' }; // chosen on the form that had no answer
  expect(await charge('ann', 'booking', 'annc', 2400, { ...none, records: [other] })).toMatchObject({ amount: 2400 });
  expect(own.read(`${BOOKINGS}/other`)).toMatchObject({ paid: true });
  await jobs.stop();
});

it('notes a payment whose answer was lost on what its customer has sent unpaid since, which has its place and its stamps', async () => {
  const { context, own, jobs, charge, charged, bookings } = await shop();
  await offerForStamps(own);
  const [monday, tuesday] = bookings('ann', { claim: { program: 'card', cost: 4, percentage: 50 }, claimed: true });
  for (const [booking, left] of [
    [monday, 2],
    [tuesday, 6],
  ] as const) {
    loseAnswer(context);
    const record = { ...booking, status: 'confirmed' as const };
    await own.replace(rewardCountsPath('ann'), { card: left + 4 });
    await charge('ann', 'booking', record.id, 1200, { ...none, records: [record] });
    await own.batch((batch) => {
      for (const path of [BOOKINGS, customerBookingsPath('ann')]) batch.replace(`${path}/${record.id}`, record);
      batch.replace(rewardCountsPath('ann'), { card: left });
    });
    await jobs.settled();
    await jobs.tick();
    expect([own.read(`${BOOKINGS}/${record.id}`), own.read(rewardCountsPath('ann'))]).toMatchObject([{ paid: true }, { card: left }]);
  }
  expect(await charged()).toEqual([
    [1200, 0],
    [1200, 0],
  ]);
  await jobs.stop();
});

it('brings what follows from a purchase once, however often it is asked for, and after a crash too', async () => {
  const { context, own, jobs, clock, cards, charge, charged, purchase, bookings } = await shop();
  await own.replace(`${USER_GROUP.path}/yogis`, { ...USER_GROUP.blank(), name: 'yogis' });
  await own.replace(`${REWARD_PROGRAM.path}/card`, { ...REWARD_PROGRAM.blank(), name: 'card', leaderboard: true });
  const buy = () => charge('ann', 'product', 'o', 4600, { ...none, records: [purchase('ann', 'o', 2)] });
  const [first, second] = await Promise.all([buy(), buy()]);
  expect(first).toEqual(second);
  expect(own.read(rewardCountsPath('ann'))).toMatchObject({ card: 2 });
  expect(own.read(`${REWARD_PROGRAM.path}/card/leaderboard/ann`)).toMatchObject({ number: 2 });
  expect(own.readList(membershipsPath('ann'))).toMatchObject([{ name: 'yogis' }]);
  expect(own.read<UserRecord>(userPath('ann'))?.lastPurchase).toBeInstanceOf(Date);

  // The server ends between the charge and its records.
  const batch = vi.spyOn(own, 'batch').mockRejectedValue(new Error('The disk is gone.'));
  expect(await charge('ben', 'booking', 'a', 7200, { ...none, records: bookings('ben') })).toBe('The disk is gone.');
  for (const [id, mats] of Object.entries({ returned: 1, o2: 3 }))
    expect(await charge('ben', 'product', id, 2300 * mats, { ...none, records: [purchase('ben', id, mats)] })).toBe('The disk is gone.');
  batch.mockRestore();
  const more = { ...none, records: [purchase('ben', 'o2', 4)] };
  expect(await charge('ben', 'product', 'o2', 9200, more)).toMatch(/earlier payment of \$69 has arrived/);
  const meta = { type: 'product', location: 'north' };
  const byStaff = { uid: 'ben', amount: 2000, sourceId: cards['ben'], meta, paidFor: 'o2', sale: none };
  await expect(cardCalls.chargeSubordinateSource({ uid: 'sam', body: byStaff }, context)).rejects.toThrow(/earlier payment of \$69/);
  const { data } = await context.payments.charges({ limit: 9 });
  await context.payments.refund(data.find(({ metadata }) => metadata.paidFor === 'returned')!.id, 2300);
  vi.spyOn(context.payments, 'charge').mockRejectedValueOnce(new Error('No connection.'));
  expect(await charge('ben', 'product', 'o3', 4600, { ...none, records: [purchase('ben', 'o3', 2)] })).toBe('No connection.');
  expect(own.readList(BOOKINGS)).toEqual([]);
  clock.advance(3 * DAY); // it was a weekend
  for (let start = 0; start < 2; start++) await noteForgottenCharges(context);
  expect(own.readList(BOOKINGS)).toMatchObject(['a', 'b', 'c'].map((id) => ({ id, uid: 'ben', paid: true, paymentAmount: 24 })));
  expect(own.readList(ORDERS)).toMatchObject([{ paid: true }, { id: 'o2', paid: true, price: 69 }]);
  expect(own.read(rewardCountsPath('ben'))).toMatchObject({ card: 3 });
  expect(await charged()).toHaveLength(4);
  expect(own.readList('openSales')).toEqual([]); // each start would look for them again
  await jobs.stop();
});

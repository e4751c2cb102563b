import { BOOKABLE, type Bookable } from '../../src/records/bookable';
import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../../src/records/booking';
import { BOOKING_TIMES } from '../../src/records/booking-time';
import { cartPath, customerOrdersPath, type Order, ORDERS, ORDERS_ARCHIVE } from '../../src/records/order';
import { DAY } from '../../src/rules/duration';
import { startJobs } from '../jobs/jobs';
import { finishRefunds } from './refund';
import { shop } from './testing';

const extras = { inappFeesApplied: 1, tip: 2 };

it('notes a charge on the order that it paid for, wherever that is by then, and charges once', async () => {
  const { own, jobs, charge, charged, order, store } = await shop();
  await store('1', order('ann', 55));
  expect(await charge('ben', 'product', '1', 5800, extras)).toMatch(/not yours/);
  expect(await charge('ann', 'product', '1', 100, extras)).toMatch(/costs more/);
  const { id: chargeId } = await charge('ann', 'product', '1', 5800, extras);
  const paid = { paid: true, price: 58, paymentType: 'stripe', chargeId, inappFeesApplied: 1, tipIncluded: 2 };
  expect([own.read(`${ORDERS}/1`), own.read(`${customerOrdersPath('ann')}/1`)]).toMatchObject([paid, paid]);
  expect(await charge('ann', 'product', '1', 5800, extras)).toMatchObject({ id: chargeId }); // the answer was lost
  expect(await charge('ann', 'product', '1', 6000, extras)).toMatch(/earlier payment of \$58 has arrived/);
  await store('2', { ...order('ann', 5), paid: true, paymentType: 'cash' });
  expect(await charge('ann', 'product', '2', 500, extras)).toMatch(/paid already/);
  await store('3', order('eve', 55));
  expect(await charge('eve', 'product', '3', 5800, extras)).toMatch(/declined/);
  expect(own.read(`${ORDERS}/3`)).toMatchObject({ paid: false, price: 55 });
  expect(await charged()).toEqual([[5800, 0]]);

  await own.batch((batch) => {
    batch.remove(`${ORDERS}/1`);
    batch.replace(`${ORDERS_ARCHIVE}/x`, { ...order('ann', 55), id: '1' }); // as the desk had it before
  });
  await jobs.stop();
  expect(own.read(`${ORDERS_ARCHIVE}/x`)).toMatchObject(paid);
});

it('gives a card payment back for what was paid at the counter while the bank was thinking', async () => {
  const { context, own, jobs, charge, charged, order, store } = await shop();
  await store('1', order('ann', 55));
  const bank = context.payments.charge.bind(context.payments);
  vi.spyOn(context.payments, 'charge').mockImplementation(async (wanted) => {
    await own.update(`${ORDERS}/1`, { paid: true, paymentType: 'cash' });
    return bank(wanted);
  });
  expect(await charge('ann', 'product', '1', 5800, extras)).toMatch(/paid at the counter/);
  expect([await charged(), own.read(`${ORDERS}/1`)]).toMatchObject([[[5800, 5800]], { paymentType: 'cash', price: 55 }]);
  await jobs.stop();
});

it('marks what was sent before as paid also when the server ends between the payment and its marks', async () => {
  const { own, jobs, charge, order, store } = await shop();
  await store('1', order('ann', 55));
  await jobs.settled();
  vi.spyOn(own, 'update').mockRejectedValueOnce(new Error('The server has ended.'));
  expect(await charge('ann', 'product', '1', 5800, extras)).toBe('The server has ended.');
  await jobs.settled();
  for (const path of [ORDERS, customerOrdersPath('ann')]) expect(own.readList(path)).toMatchObject([{ paid: true, price: 58 }]);
  await jobs.stop();
});

it('marks what its customer has of an order that staff archive as it is paid', async () => {
  const { own, jobs, charge, order, store } = await shop();
  await store('1', order('ann', 55));
  const { update } = own;
  vi.spyOn(own, 'update').mockImplementationOnce(async (path, marks) => {
    await own.remove(path);
    return update(path, marks);
  });
  expect(await charge('ann', 'product', '1', 5800, extras)).toMatchObject({ amount: 5800 });
  expect(own.read(`${customerOrdersPath('ann')}/1`)).toMatchObject({ paid: true });
  await jobs.stop();
});

it('stores what was not stored yet with its payment: bookings that share it, an order with the lines of its cart', async () => {
  const { own, jobs, charge, charged, purchase, bookings } = await shop();
  const records = bookings('somebody else');
  const { id: chargeId } = await charge('ann', 'booking', 'a', 7400, { ...extras, records });
  const changed = records.map((booking) => ({ ...booking, id: `${booking.id}-later` }));
  expect(await charge('ann', 'booking', 'a', 7400, { ...extras, records: changed })).toMatch(/has arrived/);
  const [{ startTime }] = records;
  const share = { uid: 'ann', paid: true, paymentMethod: 'stripe', tipIncluded: null, chargeId, startTime };
  const shares = [24.66, 24.67, 24.67].map((paymentAmount) => ({ ...share, paymentAmount }));
  for (const path of [BOOKINGS, customerBookingsPath('ann')]) expect(own.readList<Booking>(path)).toMatchObject(shares);

  await own.replace(`${cartPath('ann')}/line`, {});
  await charge('ann', 'product', 'o', 2300, { records: [purchase('ann', 'o')] });
  expect(own.readList(cartPath('ann'))).toEqual([]);
  expect(own.readList(ORDERS)).toMatchObject([{ id: 'o', price: 23, paid: true }]);
  expect(await charged()).toEqual([
    [2300, 0],
    [7400, 0],
  ]);
  await jobs.stop();
});

it('sells what it has judged, not what its customer stores under the same id while he pays', async () => {
  const { own, jobs, charge, purchase } = await shop();
  const copies = [`${ORDERS}/o`, `${customerOrdersPath('ann')}/o`];
  const [cheap, dear] = [1, 9].map((quantity) => purchase('ann', 'o', quantity));
  const paying = charge('ann', 'product', 'o', 2300, { records: [cheap] });
  for (const path of copies) await own.replace(path, dear);
  expect(await paying).toMatchObject({ amount: 2300 });
  for (const path of copies) expect(own.read<Order>(path)).toMatchObject({ paid: true, cart: [{ quantity: 1 }] });
  await own.replace(`${customerOrdersPath('ann')}/o2`, cheap);
  expect(await charge('ann', 'product', 'o2', 2300, extras)).toMatch(/not offered/);
  await jobs.stop();
});

it('believes no record that says more than the card provider, whoever has written it', async () => {
  const { context, own, jobs, charge, order, store } = await shop();
  await store('bought', order('ann', 55));
  const { id: chargeId } = await charge('ann', 'product', 'bought', 5800, extras);
  const claim = { paid: true, paymentType: 'stripe', chargeId };
  await store('again', { ...order('ann', 55), ...claim });
  await store('foreign', { ...order('ben', 55), ...claim });
  await store('invented', { ...order('ann', 1), ...claim, chargeId: 'ch_1' });
  await own.replace(`${customerOrdersPath('ben')}/bought`, { ...order('ben', 55), ...claim });
  await jobs.stop();
  const states = () => own.readList<Order>(ORDERS).map(({ id, paid, chargeId: held }) => [id, paid, !!held]);
  const believed = [
    ['again', false, false],
    ['bought', true, true],
    ['foreign', false, false],
    ['invented', false, false],
  ];
  expect(states()).toEqual(believed);
  expect(own.read(`${customerOrdersPath('ben')}/bought`)).toMatchObject({ paid: false });
  await startJobs(context).stop();
  expect(states()).toEqual(believed);

  // Staff have archived the order, and its customer writes another one in its place.
  await own.remove(`${ORDERS}/bought`);
  await own.replace(`${ORDERS}/bought`, { ...order('ann', 900), ...claim });
  for (let start = 0; start < 2; start++) await startJobs(context).stop();
  expect(own.read(`${ORDERS}/bought`)).toMatchObject({ paid: false, price: 900 });
});

it('gives back the payment of a record alone, notes it there, and leaves no cent of shared ones behind', async () => {
  const { own, jobs, charge, refund, charged, order, store, bookings } = await shop();
  await store('1', order('ann', 55));
  await store('2', order('ann', 9));
  const { id: chargeId } = await charge('ann', 'product', '1', 5500, { inappFeesApplied: 0, tip: 0 });
  expect(await refund('sam', { chargeId, refundAmount: 900, refundedBefore: 0, paidFor: '2' })).toMatch(/something else/);
  for (let turn = 0; turn < 2; turn++) await refund('sam', { chargeId, refundAmount: 2000, refundedBefore: 0, paidFor: '1' });
  const copies = [own.read(`${ORDERS}/1`), own.read(`${customerOrdersPath('ann')}/1`)];
  expect(copies).toMatchObject([
    { refundedAmount: 20, status: '' },
    { refundedAmount: 20, status: 'refunded' },
  ]);

  const { id: shared } = await charge('ann', 'booking', 'a', 7400, { ...extras, records: bookings('ann') });
  await jobs.settled();
  for (const [id, share] of Object.entries({ a: 2466, b: 2467, c: 2467 })) {
    const cancelled = { status: 'cancelled' };
    await own.update(`${customerBookingsPath('ann')}/${id}`, cancelled);
    expect(await refund('ann', { chargeId: shared, refundAmount: share, bookingId: id })).toMatch(/not been cancelled/);
    if (id === 'a') {
      await own.replace(`${BOOKINGS_ARCHIVE}/x`, { ...own.read(`${BOOKINGS}/a`), id });
      await own.remove(`${BOOKINGS}/a`);
    } else await own.update(`${BOOKINGS}/${id}`, cancelled);
    expect(await refund('ann', { chargeId: shared, refundAmount: share + 1, bookingId: id })).toMatch(/more than/);
    expect(await refund('ann', { chargeId: shared, refundAmount: share, bookingId: id })).toBeUndefined();
  }
  expect(own.readList(customerBookingsPath('ann'))).toMatchObject([24.66, 24.67, 24.67].map((refundedAmount) => ({ refundedAmount })));
  expect(await charged()).toEqual([
    [7400, 7400],
    [5500, 2000],
  ]);
  await jobs.stop();
});

it('notes what has gone back to a card also when the server ends before it can, or staff archive the order in that moment', async () => {
  const { context, own, jobs, charge, refund, charged, order, store } = await shop();
  await store('1', order('ann', 55));
  const { id: chargeId } = await charge('ann', 'product', '1', 5500, { inappFeesApplied: 0, tip: 0 });
  await jobs.settled();
  const batch = vi.spyOn(own, 'batch').mockRejectedValue(new Error('The disk is gone.'));
  const part = { chargeId, refundAmount: 2000, refundedBefore: 0, paidFor: '1' };
  expect(await refund('sam', part)).toBe('The disk is gone.');
  batch.mockRestore();
  for (let start = 0; start < 2; start++) await finishRefunds(context);
  await refund('sam', part); // staff try it again
  expect([await charged(), own.read(`${ORDERS}/1`)]).toMatchObject([[[5500, 2000]], { refundedAmount: 20 }]);

  const { batch: write } = own;
  vi.spyOn(own, 'batch').mockImplementationOnce(async (work) => {
    await own.replace(`${ORDERS_ARCHIVE}/x`, { ...own.read(`${ORDERS}/1`) });
    await own.remove(`${ORDERS}/1`);
    return write(work);
  });
  expect(await refund('sam', { ...part, refundAmount: 500, refundedBefore: 2000 })).toBeUndefined();
  expect([await charged(), own.read(`${ORDERS_ARCHIVE}/x`)]).toMatchObject([[[5500, 2500]], { refundedAmount: 25 }]);
  await jobs.stop();
});

it('counts what staff have given back though the answer of the bank was lost, and asks it again when it has not done it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { context, own, jobs, charge, refund, charged, bookings } = await shop();
  const { id: chargeId } = await charge('ann', 'booking', 'a', 7200, { ...extras, tip: 0, records: bookings('ann') });
  const { payments } = context;
  const { refund: giveBack } = payments;
  const lost = new Error('No connection.');
  const losing = vi.spyOn(payments, 'refund').mockImplementationOnce(async (...given) => {
    await giveBack(...given);
    throw lost;
  });
  const tenOfA = { chargeId, refundAmount: 1000, refundedBefore: 0, paidFor: 'a' };
  expect([await refund('sam', tenOfA), await refund('sam', tenOfA)]).toEqual([lost.message, undefined]); // he has tried again
  await own.update(`${BOOKINGS}/a`, { status: 'cancelled' });
  expect(await refund('ann', { chargeId, refundAmount: 2400, bookingId: 'a' })).toMatch(/Staff have given back/);
  losing.mockRejectedValueOnce(lost);
  expect(await refund('sam', { ...tenOfA, refundAmount: 500, paidFor: 'b' })).toBe(lost.message);
  for (let minute = 0; minute < 2; minute++) await jobs.tick();
  expect([await charged(), own.readList<Booking>(BOOKINGS).map(({ refundedAmount }) => refundedAmount)]).toEqual([
    [[7200, 1500]],
    [10, 5, 0],
  ]);
  await jobs.stop();
});

it('gives back what its customer has read as he booked, though staff promise less since, and no more than was ever promised', async () => {
  const { own, jobs, charge, refund, bookings } = await shop();
  const [paid, sent, forged] = bookings('ann').map((booking, place) => {
    const { bookable } = booking;
    return place < 2 ? booking : { ...booking, bookable: { ...bookable, autoRefundOnUserCancelPercentage: 110 } };
  });
  await own.replace(`${BOOKINGS}/${sent.id}`, sent);
  await jobs.settled();
  await own.update(`${BOOKABLE.path}/yoga`, { autoRefundOnUserCancelPercentage: 50 });
  await jobs.settled();
  const cancelled = async (booking: Booking & { id: string }, records: Booking[], refundAmount: number) => {
    const { id: chargeId } = await charge('ann', 'booking', booking.id, 2400, { ...extras, inappFeesApplied: 0, tip: 0, records });
    await own.update(`${BOOKINGS}/${booking.id}`, { status: 'cancelled' });
    return refund('ann', { chargeId, refundAmount, bookingId: booking.id });
  };
  expect(await cancelled(paid, [paid], 2400)).toBeUndefined();
  expect(await cancelled(sent, [], 2400)).toBeUndefined();
  expect(await cancelled(forged, [forged], 1201)).toMatch(/more than/);
  await jobs.stop();
});

it('gives back nothing of the other classes for one that staff have given back', async () => {
  const { context, own, jobs, charge, refund, charged, bookings } = await shop();
  const { id: chargeId } = await charge('ann', 'booking', 'a', 7200, { ...extras, tip: 0, records: bookings('ann') });
  await refund('sam', { chargeId, refundAmount: 1000, paidFor: 'a' });
  const ask = async (id: string) => {
    for (const path of [BOOKINGS, customerBookingsPath('ann')])
      await own.update(`${path}/${id}`, { status: 'cancelled', refundedAmount: 0 });
    return refund('ann', { chargeId, refundAmount: 2400, bookingId: id });
  };
  expect(await ask('a')).toMatch(/Staff have given back/);
  const { payments } = context;
  const { refund: giveBack } = payments;
  vi.spyOn(payments, 'refund').mockImplementationOnce(async (...given) => {
    const answer = await giveBack(...given);
    await new Promise((arrived) => setTimeout(arrived, 200));
    return answer;
  });
  const byStaff = refund('sam', { chargeId, refundAmount: 2400, paidFor: 'b' });
  expect(await ask('b')).toMatch(/Staff have given back/);
  await byStaff;
  for (const id of ['c', 'c']) expect(await ask(id)).toBeUndefined();
  expect(await charged()).toEqual([[7200, 5800]]);
  await jobs.stop();
});

it('gives nobody a share in a payment that did not pay for his booking', async () => {
  const { own, jobs, charge, refund, charged, bookings, purchase } = await shop();
  const [booking, other, another] = bookings('ann');
  const sale = { inappFeesApplied: 0, tip: 0 };
  const { id: chargeId } = await charge('ann', 'booking', 'b', 2400, { ...sale, records: [other] });
  await own.replace(`${BOOKINGS}/a`, { ...booking, paid: true, paymentMethod: 'stripe', chargeId, status: 'cancelled' });
  await jobs.settled();
  expect(own.read(`${BOOKINGS}/a`)).toMatchObject({ paid: false });
  expect(await refund('ann', { chargeId, refundAmount: 2400, bookingId: 'a' })).toMatch(/no payment of yours/);

  const run = { ...another, id: 'run', bookableId: 'run' };
  await own.replace(`${BOOKINGS}/run`, run);
  for (const second of [
    { ...run, id: 'new' },
    { ...run, bookableId: 'yoga' },
    { ...booking, id: 'c' },
  ])
    expect(await charge('ann', 'booking', 'c', 4800, { ...sale, records: [another, second] })).toMatch(/one by one/);
  const orders = ['o1', 'o2'].map((id) => ({ ...purchase('ann', id), bookableId: 'yoga' }));
  expect(await charge('ann', 'product', 'o1', 4600, { ...sale, records: orders })).toMatch(/one by one/);
  await charge('ann', 'booking', 'c', 2400, { ...sale, records: [another] });
  expect(await charge('ben', 'booking', 'c', 2400, sale)).toMatch(/not yours/); // everybody can read the ids of bookings
  expect(await charged()).toEqual([
    [2400, 0],
    [2400, 0],
  ]);
  await jobs.stop();
});

it('gives nothing back for a class that is over, though its customer writes the booking anew once staff have archived it', async () => {
  const { own, jobs, charge, charged, bookings } = await shop();
  const [booking] = bookings('ann');
  await charge('ann', 'booking', 'a', 2400, { inappFeesApplied: 0, tip: 0, records: [booking] });
  await jobs.settled();
  await own.replace(`${BOOKINGS_ARCHIVE}/x`, { ...own.read(`${BOOKINGS}/a`), id: 'a', startTime: new Date(0) });
  await own.remove(`${BOOKINGS}/a`);
  for (const path of [customerBookingsPath('ann'), BOOKINGS])
    await own.replace(`${path}/a`, { ...booking, uid: 'ann', status: 'cancelled', cancelledBy: 'user' });
  await jobs.settled();
  expect(await charged()).toEqual([[2400, 0]]);
  await jobs.stop();
});

it('stores nothing large where lists are sorted, and looks up no thousands of things that a customer names in one payment', async () => {
  const { jobs, charge, purchase, bookings } = await shop();
  const [booking] = bookings('ann');
  for (const large of [{ status: 'x'.repeat(1000) }, { location: { a: 1 } }])
    expect(await charge('ann', 'booking', booking.id, 2400, { ...extras, records: [{ ...booking, ...large } as never] })).toMatch(
      /cannot be/,
    );
  const many = Array.from({ length: 5000 }, (_, place) => ({ ...booking, id: `b${place}` }));
  expect(await charge('ann', 'booking', 'b0', 2400, { ...extras, records: many })).toMatch(/too many/);
  const order = purchase('ann', 'o');
  const cart = many.map(({ id }) => ({ ...order.cart[0], id }));
  expect(await charge('ann', 'product', 'o', 2300, { ...extras, records: [{ ...order, cart }] })).toMatch(/not offered/);
  await jobs.stop();
});

it('gives back what a customer has cancelled, once, also when his app is closed before it asks for it', async () => {
  const { own, jobs, charge, refund, charged, bookings } = await shop();
  const { id: chargeId } = await charge('ann', 'booking', 'a', 7200, { ...extras, tip: 0, records: bookings('ann') });
  for (const [id, cancelledBy] of Object.entries({ a: 'user', b: 'staff' }))
    await own.update(`${BOOKINGS}/${id}`, { status: 'cancelled', cancelledBy }); // his own copy would have been next
  await jobs.settled();
  expect([await charged(), own.read<Booking>(`${BOOKINGS}/a`)?.refundedAmount]).toEqual([[[7200, 2400]], 24]);
  for (const who of ['ann', 'sam']) expect(await refund(who, { chargeId, refundAmount: 2400, bookingId: 'a' })).toBeUndefined();
  for (const refundedAmount of [24, 0]) {
    await own.update(`${BOOKINGS}/a`, { refundedAmount }); // as its customer would like the desk to see it
    expect(await refund('sam', { chargeId, refundAmount: 2400, paidFor: 'a' })).toMatch(/Somebody else/); // a moment later
  }
  expect(await charged()).toEqual([[7200, 2400]]);
  await jobs.stop();
});

it.each([
  ['what it has cost, whatever it and the others have cost before', [10, 50], 1000],
  ['no more when its customer names other prices', [59, 1], 1764],
])('gives back for one of several classes %s', async (_what, named, back) => {
  const { own, jobs, charge, charged, bookings } = await shop();
  const { bookableItems } = (own.read<Bookable>(`${BOOKABLE.path}/yoga`) as Bookable).recurringOptions;
  const some = [10, 50].map((price, place) => ({ ...bookableItems[place], price }));
  await own.update(`${BOOKABLE.path}/yoga`, { 'recurringOptions.bookableItems': some });
  await jobs.settled();
  const records = some.map((item, place) => ({ ...bookings('ann')[place], bookableItem: { ...item, price: named[place] } }));
  await charge('ann', 'booking', 'a', 6000, { ...extras, inappFeesApplied: 0, tip: 0, records });
  await own.update(`${BOOKINGS}/a`, { status: 'cancelled', cancelledBy: 'user' });
  await jobs.settled();
  expect(await charged()).toEqual([[6000, back]]);
  await jobs.stop();
});

it('gives back what a cancelled booking promises though staff have given back a part of it before', async () => {
  const { own, jobs, charge, refund, charged, bookings } = await shop();
  await own.update(`${BOOKABLE.path}/yoga`, { autoRefundOnUserCancelPercentage: 50 });
  const [booking] = bookings('ann');
  const records = [{ ...booking, bookable: { ...booking.bookable, autoRefundOnUserCancelPercentage: 50 } }];
  const { id: chargeId } = await charge('ann', 'booking', 'a', 2400, { ...extras, tip: 0, records });
  await refund('sam', { chargeId, refundAmount: 500, refundedBefore: 0, paidFor: 'a' });
  await own.update(`${BOOKINGS}/a`, { status: 'cancelled', cancelledBy: 'user' });
  await jobs.settled();
  expect([await charged(), own.read<Booking>(`${BOOKINGS}/a`)?.refundedAmount]).toEqual([[[2400, 1700]], 17]);
  await jobs.stop();
});

it('gives back nothing more for a cancelled class that staff have given back when that was noted on its record alone', async () => {
  const { own, jobs, charge, charged, bookings } = await shop();
  await charge('ann', 'booking', 'a', 7200, { ...extras, tip: 0, records: bookings('ann') });
  await own.update(`${BOOKINGS}/a`, { refundedAmount: 24, status: 'cancelled', cancelledBy: 'user' });
  await jobs.settled();
  expect(await charged()).toEqual([[7200, 0]]); // the provider would take it from the other classes
  await jobs.stop();
});

it('finishes what an older server has begun to give back for a cancelled booking, and gives nothing more', async () => {
  const { context, own, jobs, charge, charged, bookings } = await shop(undefined, { autoRefundOnUserCancelPercentage: 50 });
  const [booking] = bookings('ann');
  const { id: chargeId } = await charge('ann', 'booking', 'a', 2400, { ...extras, tip: 0, records: [booking] });
  await jobs.settled();
  const open = { kind: 'booking', uid: 'ann', paidFor: 'a', amount: 1200, byStaff: false, before: 0 };
  await own.replace(`openRefunds/${chargeId}`, open);
  await finishRefunds(context);
  await own.update(`${BOOKINGS}/a`, { status: 'cancelled', cancelledBy: 'user' });
  await jobs.settled();
  expect([await charged(), own.read<Booking>(`${BOOKINGS}/a`)?.refundedAmount]).toEqual([[[2400, 1200]], 12]);
  await jobs.stop();
});

it('does its other work while the bank thinks about a refund, and asks again when the answer is lost', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { context, own, jobs, charge, charged, bookings } = await shop();
  await charge('ann', 'booking', 'a', 2400, { ...extras, tip: 0, records: bookings('ann').slice(0, 1) });
  await jobs.settled();
  const { payments } = context;
  const { refund: giveBack } = payments;
  let fail = () => {};
  vi.spyOn(payments, 'refund').mockImplementationOnce(async (...given) => {
    await new Promise<void>((thought) => (fail = thought));
    void giveBack(...given);
    throw new Error('No connection.');
  });
  await own.update(`${BOOKINGS}/a`, { status: 'cancelled', cancelledBy: 'user' });
  await own.replace(`${BOOKINGS}/b`, bookings('ben')[1]);
  await vi.waitFor(() => expect(own.readList(BOOKING_TIMES)).toHaveLength(2));
  fail();
  await jobs.settled();
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 4 * DAY }); // the class is over
  await jobs.tick();
  vi.useRealTimers();
  expect([await charged(), own.read<Booking>(`${BOOKINGS}/a`)?.refundedAmount]).toEqual([[[2400, 2400]], 24]);
  await jobs.stop();
});

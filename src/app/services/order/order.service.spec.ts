import { TestBed } from '@angular/core/testing';

import type { CardSource } from '../../../records/payment';
import { LOCATION } from '../../../records/location';
import { userPath } from '../../../records/user';
import { setScene } from '../../testing';
import { OrderService } from './order.service';

const card: CardSource = { id: 'card_1', object: 'card', brand: 'Visa', last4: '4242', exp_month: 4, exp_year: 2030 };
const declined = () => {
  throw new Error('Your card was declined.');
};

test.each([
  ['both copies are marked', () => ({ id: 'ch_1' }), ['orders/1', 'users/anna/orders/1'], []],
  ['one copy is gone', () => ({ id: 'ch_1' }), ['users/anna/orders/1'], ['Error: Your order has not been marked as paid.']],
  ['the card is declined', declined, ['orders/1', 'users/anna/orders/1'], ['Payment Error: Your card was declined.']],
])('pays a stored order by card: %s', async (_, charge, copies, told) => {
  const stored = {
    [userPath('anna')]: { activeLocation: 'north' },
    [`${LOCATION.path}/north`]: { currency: 'aud' },
    ...Object.fromEntries(copies.map((path) => [path, { paid: false }])),
  };
  const { database, said } = await setScene(stored, { cloud: { '/charges/': charge } });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await TestBed.inject(OrderService).payStored('1', { card, price: 19.99, inappFeesApplied: 0.3, tip: 2 });
  const paid = charge !== declined;
  for (const path of copies)
    expect(database.read(path)).toMatchObject(paid ? { paid, price: 19.99, chargeId: 'ch_1', tipIncluded: 2 } : { paid });
  expect(said).toEqual(told);
});

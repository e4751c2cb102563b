import { cancelRefusal, type CancelTerms, refundOnCancel } from './cancellation';

const now = new Date('2026-06-16T10:00:00Z');
const terms = (days: number | null, allowUserCancel = true): CancelTerms => ({
  allowUserCancel,
  userCantCancelWithinXDaysPrior: days,
  autoRefundOnUserCancelPercentage: 100,
});

it.each<[string, number, CancelTerms, RegExp | null]>([
  ['tomorrow, without a limit', 24, terms(null), null],
  ['an hour ago', -1, terms(null), /has passed/],
  ['in three days, until two before', 72, terms(2), null],
  ['in 47 hours, until two days before', 47, terms(2), /within 48 hours/],
  ['in 36 hours, until a day and a half before', 36, terms(1.5), /within 36 hours/],
  ['for staff to cancel', 72, terms(null, false), /cannot be cancelled here/],
])('a booking %s', (_name, hours, rule, refusal) => {
  const said = cancelRefusal({ startTime: new Date(+now + hours * 3600_000) }, rule, now);
  if (refusal) expect(said).toMatch(refusal);
  else expect(said).toBeNull();
});

it.each([
  [19.99, 100, 'stripe', 1999],
  [19.99, 50, 'stripe', 999],
  [20, 50, 'stripe', 1000],
  [20, 0, 'stripe', 0],
  [20, 100, 'cash', 0],
])('of $%d at %d per cent, paid by %s, %d cents go back', (paymentAmount, percentage, paymentMethod, cents) => {
  const booking = { paid: true, paymentMethod, paymentAmount };
  expect(refundOnCancel(booking, { autoRefundOnUserCancelPercentage: percentage })).toBe(cents);
  expect(refundOnCancel({ ...booking, paid: false }, { autoRefundOnUserCancelPercentage: percentage })).toBe(0);
});

import { itemsOf, readBookable } from '../../src/records/bookable';
import type { Booking } from '../../src/records/booking';
import { completed } from '../../src/records/kind';
import type { CartProduct, Order } from '../../src/records/order';
import { PRODUCT } from '../../src/records/product';
import {
  type LeaderboardEntry,
  leaderboardPath,
  REWARD_PROGRAM,
  type RewardCounts,
  rewardCountsPath,
  type RewardProgram,
} from '../../src/records/reward-program';
import { givesPower, membershipsPath, userPath, type UserRecord } from '../../src/records/user';
import { USER_GROUP, type UserGroup } from '../../src/records/user-group';
import { unitsOfBookings } from '../../src/rules/booking';
import { type BookingClaim, claimFor, stampsOf } from '../../src/rules/booking-price';
import { joinedGroups, unitsOfPurchase } from '../../src/rules/purchase';
import type { UnitChange } from '../../src/rules/rewards';
import { storedNumber } from '../../src/rules/typed-number';
import type { RecordBatch, Records } from '../context';
import { bookableAt } from '../jobs/bookings';
import { isMember } from '../segments';

export const rewardPrograms = (own: Records): RewardProgram[] => own.readList<RewardProgram>(REWARD_PROGRAM.path);
/** Customers write these themselves, so each may be anything. */
export const heldUnits = (own: Records, uid: string): RewardCounts =>
  Object.fromEntries(Object.entries(own.read(rewardCountsPath(uid)) ?? {}).map(([program, units]) => [program, storedNumber(units)]));

/** The stamps with which a customer pays for a part of his bookings, if he still has them. */
export function claimOf(own: Records, uid: string, bookings: readonly Booking[]): BookingClaim | null {
  const bookable = bookableAt(own, bookings[0].bookableId);
  if (!bookable || !bookings[0].rewardProgramActive) return null;
  const items = itemsOf(bookable).filter(({ id }) => bookings.some(({ bookableItemId }) => bookableItemId === id));
  return claimFor(bookable, items, stampsOf(rewardPrograms(own), heldUnits(own, uid)));
}

/** Gives and takes units, and enters the customer on the leaderboards of what he has earned. */
export function changeUnits(own: Records, batch: RecordBatch, uid: string, changes: readonly UnitChange[], time: Date): void {
  const programs = rewardPrograms(own);
  const user = own.read<UserRecord>(userPath(uid));
  const held = heldUnits(own, uid);
  for (const { program: id, units: change } of changes) {
    const units = storedNumber(change);
    const program = programs.find((one) => one.id === id);
    if (!program || !units || (units < 0 && !(id in held))) continue; // whoever never had any spends none
    batch.increment(rewardCountsPath(uid), id, units);
    held[id] = (held[id] ?? 0) + units;
    if (units < 0 || !program.leaderboard) continue;
    const entry: LeaderboardEntry = { uid, name: user?.firstName ?? null, image: user?.photo ?? null, number: held[id], time };
    batch.replace(`${leaderboardPath(id)}/${uid}`, entry);
  }
}

const join = (batch: RecordBatch, uid: string, groups: readonly UserGroup[]): void =>
  groups.filter(({ id }) => id && !givesPower(id)).forEach((group) => batch.replace(`${membershipsPath(uid)}/${group.id}`, group));

/** What an order brings its customer. Whoever stores it, the app or the server, sees to it, so that it comes once. */
export function followOrder(own: Records, batch: RecordBatch, order: Order, uid: string, time: Date): void {
  // A customer's device has written it: what is missing must not keep the payment from being noted.
  const cart = order.cart.map((line) => ({ ...line, product: completed<object>(PRODUCT.blank(), line.product) as CartProduct }));
  changeUnits(own, batch, uid, unitsOfPurchase(cart, rewardPrograms(own)), time);
  const groups = joinedGroups(cart, own.readList<UserGroup>(USER_GROUP.path), (group) => isMember(own, uid, group));
  join(batch, uid, groups);
  batch.update(userPath(uid), { lastPurchase: time });
}

/** The same for bookings that are paid together. */
export function followBookings(own: Records, batch: RecordBatch, bookings: readonly Booking[], uid: string, time: Date): void {
  const complete = bookings.map((booking) => ({ ...booking, bookable: readBookable(booking.bookable) }));
  changeUnits(own, batch, uid, unitsOfBookings(complete, claimOf(own, uid, bookings), rewardPrograms(own)), time);
  const { onBookAddToGroup } = complete[0].bookable;
  const groups = own.readList<UserGroup>(USER_GROUP.path).filter(({ id }) => id === onBookAddToGroup);
  join(batch, uid, groups);
  if (bookings.length === 1) batch.update(userPath(uid), { lastPurchase: time });
}

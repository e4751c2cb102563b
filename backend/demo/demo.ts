import type { Files } from '../files/files';
import { seedBookables } from './bookables';
import { seedBookings } from './bookings';
import { seedCatalogue } from './catalogue';
import { seedCharts } from './charts';
import { seedContent } from './content';
import { seedCustomers } from './customers';
import { seedForms } from './forms';
import { seedGroups } from './groups';
import { seedLocations } from './locations';
import { seedLook } from './look';
import { seedMedia } from './media';
import { seedMemberships } from './memberships';
import { seedNotes } from './notes';
import { seedNotifications } from './notifications';
import { seedOrders } from './orders';
import { seedPages } from './pages';
import { seedPayments } from './payments';
import { seedMaker } from './maker';
import { seedProfile } from './profile';
import { seedRewards } from './rewards';
import type { DemoContext, Seed } from './seed';
import { seedSequences } from './sequences';
import { seedStore } from './store';
import { seedSubmissions } from './submissions';
import { seedSupport } from './support';
import { seedUsers } from './users';

/** One file a subsystem, in an order in which each finds what it refers to. */
const SEEDS: readonly Seed[] = [
  seedLocations,
  seedUsers,
  seedGroups,
  seedLook,
  seedPages,
  seedProfile,
  seedMaker,
  seedPayments,
  seedCatalogue,
  seedStore,
  seedMedia,
  seedOrders,
  seedBookables,
  seedForms,
  seedContent,
  seedNotes,
  seedSequences,
  seedRewards,
  seedMemberships,
  seedBookings, // members come with their accounts
  seedSubmissions,
  seedCharts,
  seedNotifications,
  seedCustomers,
  seedSupport,
];

const STATE = 'server/demo';

/** Fills an empty database with the demo business, once. A first start that was cut short is made up for. */
export async function seedDemo(context: DemoContext, files: Pick<Files, 'put'>, empty: boolean): Promise<void> {
  const state = context.own.read<{ id: string; done: boolean }>(STATE);
  if (state ? state.done : !empty) return;
  await context.own.replace(STATE, { done: false });
  for (const seed of SEEDS) await seed(context, files);
  await context.own.replace(STATE, { done: true });
}

import { blankStaffDisplay, type StaffDisplayRecord } from '../../../records/staff-display';
import { newPlan, SUBSCRIBABLE, type Subscribable } from '../../../records/subscribable';
import { customerSubscriptionsPath, type Subscription, SUBSCRIPTIONS } from '../../../records/subscription';
import { settled, showPage } from '../../testing';
import { SubscriptionsManagerPlanWizardPageModule } from '../subscriptions-manager-plan-wizard/subscriptions-manager-plan-wizard.module';
import { SubscriptionsManagerPlanWizardPage } from '../subscriptions-manager-plan-wizard/subscriptions-manager-plan-wizard.page';
import { SubscriptionsManagerPageModule } from './subscriptions-manager.module';
import { SubscriptionsManagerPage } from './subscriptions-manager.page';

const gold: Subscribable = {
  ...SUBSCRIBABLE.blank(),
  id: 'gold',
  title: 'gold',
  plans: ['old', 'new'].map((name) => newPlan({ name, stripePlanId: name })),
};
const subscription = (id: string, more: Partial<Subscription> = {}) => {
  const record = { uid: id, subscriptionId: id, status: 'active', planId: 'old', subscribableId: 'gold', location: 'north', ...more };
  const stored = { subscribableTitle: 'gold', firstName: id, created: new Date(0), ...record };
  return { [`${SUBSCRIPTIONS}/${id}`]: stored, [`${customerSubscriptionsPath(id)}/${id}`]: stored };
};

test('lists who is subscribed at the location, by name, status and subscribable', async () => {
  const stored = {
    'users/anna': { activeLocation: 'north' },
    'staffDisplay/north': { ...blankStaffDisplay(), newSubscriptions: 3 },
    [`${SUBSCRIBABLE.path}/gold`]: gold,
    ...subscription('bo', { created: new Date(5), manualPause: true }),
    ...subscription('cy', { firstName: null, planId: 'gone' }),
    ...subscription('di', { status: 'cancelled', subscribableId: 'box', cancelledDate: new Date(2027, 0, 2, 15, 4) }),
    ...subscription('ed', { location: 'south' }),
  };
  const { page, text, database } = await showPage(SubscriptionsManagerPageModule, SubscriptionsManagerPage, {}, stored, {
    roles: ['staff'],
  });
  const listed = async (filter?: () => void) => {
    filter?.();
    await settled();
    text();
    return page.subscriptions.records?.map(({ id }) => id).join();
  };
  expect([await listed(), database.read<StaffDisplayRecord>('staffDisplay/north')?.newSubscriptions]).toEqual(['bo,cy', 0]);
  expect(text()).toMatch(/Subscriptions \(2\).*Gold - Bo Lnu.*Paused.*Gold - Fnu Lnu/);
  expect(await listed(() => page.filterByTitle(gold))).toBe('bo,cy');
  expect([text().includes('Old'), page.showPlan()]).toEqual([true, true]);
  expect(await listed(() => page.filter({ firstName: 'bo' }))).toBe('bo');
  expect(await listed(() => page.filter({ firstName: '' }))).toBe('bo,cy');
  expect(await listed(() => page.filter({ status: 'cancelled' }))).toBe('');
  expect(await listed(() => page.filterByTitle(null))).toBe('di');
  expect(text()).toContain('cancelled: 02/01/2027, 3:04 PM');
});

test('counts those too that are listed only on request, and moves them in the order of the desk', async () => {
  const stored = Object.assign(
    { 'users/anna': { activeLocation: 'north' } },
    ...Array.from({ length: 45 }, (_, id) => subscription(`u${id}`, { created: new Date(id) })),
  );
  const { page, text, world } = await showPage(SubscriptionsManagerPageModule, SubscriptionsManagerPage, {}, stored, { roles: ['staff'] });
  expect([page.subscriptions.records?.length, text().includes('Subscriptions (45)')]).toEqual([40, true]);
  page.currentSubscribable = gold;
  await page.launchPlanWizard();
  const moved = world.opened[0].inputs['subscriptions'] as Subscription[];
  expect([moved.length, moved[0].id, moved[44].id]).toEqual([45, 'u44', 'u0']);
});

test('moves everybody on a plan to another one, and says who could not be moved', async () => {
  const stored = { ...subscription('bo'), ...subscription('cy'), ...subscription('di') };
  const subscriptions = Object.entries(stored).flatMap(([path, record]) => {
    const [folder, id] = path.split('/');
    return folder === SUBSCRIPTIONS ? [{ ...record, id } as Subscription] : [];
  });
  const edit = ({ subscriptionId }: { subscriptionId: string }) => {
    if (subscriptionId === 'cy') throw new Error('There is no card.');
  };
  const { page, said, database } = await showPage(
    SubscriptionsManagerPlanWizardPageModule,
    SubscriptionsManagerPlanWizardPage,
    {},
    stored,
    {
      roles: ['staff'],
      inputs: { subscribable: gold, subscriptions },
      cloud: { '/subscribe/edit': edit },
    },
  );
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const disabled = () => (['from', 'to'] as const).map((side) => ['old', 'new'].map((plan) => page.disabledPlanSelect(plan, side)));
  expect(disabled()).toEqual([[false, true], [true, true]]); // prettier-ignore
  page.select('from', 'old');
  expect(disabled()).toEqual([[false, true], [true, false]]); // prettier-ignore
  page.select('to', 'new');
  await page.changeover();
  const plans = (id: string) =>
    [`${SUBSCRIPTIONS}/${id}`, `${customerSubscriptionsPath(id)}/${id}`].map((path) => database.read<Subscription>(path)?.planId);
  expect(['bo', 'cy', 'di'].flatMap(plans)).toEqual(['new', 'new', 'old', 'old', 'new', 'new']);
  expect(said).toEqual(['Complete: 1 could not be changed: Cy.: Changeover between specified subscription plans complete.']);
});

/*
 * Drives the form of a subscribable against a fake card provider that can be told to refuse plans.
 * The tests follow what is stored, asked and said when adding fails and is tried again, when card
 * payments are missing, and when a simple price is turned into a list of plans.
 */
import { LOCATION } from '../../../records/location';
import { PUBLISHABLE_KEY } from '../../../records/payment';
import { newPlan, SUBSCRIBABLE, type Subscribable } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { USER_GROUP } from '../../../records/user-group';
import { showPage } from '../../testing';
import { SubscribableManagerCrudPageModule } from './subscribable-manager-crud.module';
import { SubscribableManagerCrudPage } from './subscribable-manager-crud.page';

/**
 * With this record card payments count as set up; a test that passes its own records has to add it
 * again.
 */
const KEY = { [PUBLISHABLE_KEY]: { publishableKey: 'pk' } };

/**
 * Opens the form for an id, or for 'add', and returns the scene with handles on the provider. What
 * the provider accepts is collected in asked; setting provider.refuses makes plans fail while
 * products still pass.
 */
async function open(sid: string, stored: object = KEY) {
  const asked: { name?: string; nickname?: string }[] = [];
  const provider = { refuses: false };
  const answer = (kind: string) => (body: object) => {
    if (provider.refuses && kind === 'plan') throw new Error('Try another amount.');
    // push returns the new length, so products and plans share one count: a product and then a
    // plan give prod_1 and plan_2. A refused plan throws before this line and uses up no number.
    return { id: `${kind}_${asked.push(body)}` };
  };
  const scene = await showPage(
    SubscribableManagerCrudPageModule,
    SubscribableManagerCrudPage,
    { sid },
    { [`${LOCATION.path}/north`]: { currency: 'aud' }, ...stored },
    { roles: ['staff', 'developer'], cloud: { '/product/add': answer('prod'), '/product/addplan': answer('plan') } },
  );
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const list = <T>(path: string) => scene.database.readList(path) as T[];
  return { ...scene, asked, provider, list, stored: () => list<Subscribable>(SUBSCRIBABLE.path) };
}

test('nothing is offered that the provider has refused; the next try takes the groups and the product that are there', async () => {
  const { page, provider, asked, list, stored, said, went } = await open('add');
  Object.assign(page.editor.record, { title: 'Gold', amount: 19.5 });
  page.groups.newName = 'Training';
  page.subscribers.newName = 'Members';
  provider.refuses = true;
  await page.editor.add();
  // The refused try stores no subscribable and does not leave the page.
  expect([stored(), went, said]).toEqual([[], [], ['Add subscribable?', 'Error: Try another amount.']]);
  expect(page.editor.record.title).toBe('Gold');

  provider.refuses = false;
  await page.editor.add();
  const [gold] = stored();
  // Two requests in all, though there were two tries: the product of the first try is used again,
  // and only the plan is asked for in the second.
  expect(asked).toMatchObject([{ name: gold.id }, { nickname: 'Gold month 19.5' }]);
  expect(gold).toMatchObject({ stripeProductId: 'prod_1', stripePlanId: 'plan_2', availableAt: 'north' });
  // Exactly one group of each kind, although both tries went through the storing of groups.
  expect([list(SUBSCRIBABLE_GROUP.path), list(USER_GROUP.path)]).toMatchObject([[{ id: gold.groupId }], [{ id: gold.addToGroup }]]);
  expect(went).toEqual(['/subscribables/manager']);
});

test('without card payments nothing can be added, not even a group', async () => {
  const { page, list, stored, said } = await open('add', {});
  Object.assign(page.editor.record, { title: 'Gold', amount: 19.5 });
  page.groups.newName = 'Training';
  await page.editor.add();
  // The key is checked before the groups are stored, so the refusal leaves no group behind.
  expect([stored(), list(SUBSCRIBABLE_GROUP.path)]).toEqual([[], []]);
  // The first thing said is the question whether to add.
  expect(said[1]).toMatch(/^Error: Stripe Unavailable: Stripe is not setup/);
});

// Each row changes one thing in a form that is otherwise complete. The blank title is empty once
// trimmed, and 'Staff' is compared in lower case with the names in use.
test.each([
  ['without a price', false, { amount: 0 }],
  ['without a name', false, { title: ' ' }],
  ['with the name of a role', false, { title: 'Staff' }],
  ['with both', true, {}],
])('a subscribable %s can be added: %s', async (_what, allowed, typed) => {
  const { page } = await open('add');
  Object.assign(page.editor.record, { title: 'Gold', amount: 10, ...typed });
  expect(page.editor.allowed).toBe(allowed);
});

test('its price becomes the first of several plans; a new one is stored at once, and typed again after a refusal', async () => {
  const gold = { title: 'Gold', amount: 10, stripePlanId: 'plan_0', stripeProductId: 'prod_0', availableAt: 'north' };
  const { page, provider, stored, world } = await open('gold', { ...KEY, [`${SUBSCRIBABLE.path}/gold`]: gold });
  // The simple price of 10 a month becomes the first plan and keeps plan_0, so the provider is not
  // asked for it again.
  await page.convertToAdvanced();
  // Stands in for the modal: opening it answers at once with this plan.
  world.answers['SubscribableManagerCrudPlanPage'] = { role: 'add', data: newPlan({ name: 'yearly', price: 100 }) };
  provider.refuses = true;
  await page.plans.add();
  const plans = () => stored()[0].plans?.map(({ name, price, interval, stripePlanId }) => [name, price, interval, stripePlanId]);
  expect(plans()).toEqual([['Gold', 10, 'month', 'plan_0']]);
  provider.refuses = false;
  await page.plans.add();
  // The second time the modal opens with the plan that was refused.
  expect(world.opened.at(-1)?.inputs).toMatchObject({ mode: 'add', subscribablePlan: { name: 'yearly' } });
  // The new plan is plan_1: the refused request was not counted, and the product was there
  // already.
  expect(plans()).toEqual([
    ['Gold', 10, 'month', 'plan_0'],
    ['yearly', 100, 'month', 'plan_1'],
  ]);
});

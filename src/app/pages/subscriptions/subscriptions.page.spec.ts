import { SUBSCRIBABLE, type Subscribable, newPlan } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { customerSubscriptionsPath } from '../../../records/subscription';
import { settled, showPage } from '../../testing';
import { SubscriptionsPageModule } from './subscriptions.module';
import { SubscriptionsPage } from './subscriptions.page';

const offer = (id: string, more: Partial<Subscribable>) => ({
  [`${SUBSCRIBABLE.path}/${id}`]: { title: id, amount: 20, availableAt: 'north', groupId: 'training', ...more },
});
const STORED = {
  'location/location/locations/north': { name: 'north' },
  [`${SUBSCRIBABLE_GROUP.path}/training`]: { name: 'training' },
  ...offer('gold', {
    index: 2,
    plans: [newPlan({ price: 89, stripePlanId: 'a' }), newPlan({ price: 9, stripePlanId: 'b', requiredGroups: ['students'] })],
  }),
  ...offer('early', { index: 1, amount: 14.5, interval: 'week' }),
  ...offer('box', { index: 3, groupId: 'home' }),
  ...offer('old', { archived: true }),
  ...offer('elsewhere', { availableAt: 'south' }),
};

const linesIn = (element: HTMLElement) =>
  [...element.querySelectorAll('.header, .price, .subheader')].map(({ textContent }) => textContent?.trim()).join(' ');

test.each([
  ['all', {}, 'Early $14.5/week Gold $89/month Box $20/month'],
  ['those of a group', { sgid: 'training' }, 'Early $14.5/week Gold $89/month'],
  ['none of a group without any', { sgid: 'garden' }, 'None'],
])('offers %s, with what it costs this customer', async (_what, params, shown) => {
  const { element } = await showPage(SubscriptionsPageModule, SubscriptionsPage, params, STORED);
  expect(linesIn(element)).toBe(shown);
});

test('what the customer takes leaves the list, until nothing is left', async () => {
  const { element, fixture, database } = await showPage(SubscriptionsPageModule, SubscriptionsPage, { sgid: 'home' }, STORED);
  await database.replace(`${customerSubscriptionsPath('anna')}/1`, { status: 'active', subscribableId: 'box' });
  await settled();
  fixture.detectChanges();
  expect(linesIn(element)).toBe('None Already subscribed to all.');
});

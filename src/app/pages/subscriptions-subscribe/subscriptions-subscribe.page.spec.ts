import { TestBed } from '@angular/core/testing';

import { PUBLISHABLE_KEY } from '../../../records/payment';
import { newPlan, SUBSCRIBABLE, type Subscribable } from '../../../records/subscribable';
import { customerSubscriptionsPath, type Subscription } from '../../../records/subscription';
import { userPath } from '../../../records/user';
import { FcmService } from '../../services/fcm/fcm.service';
import { settled, showPage } from '../../testing';
import { SubscriptionsSubscribePageModule } from './subscriptions-subscribe.module';
import { SubscriptionsSubscribePage } from './subscriptions-subscribe.page';

const PATH = `${SUBSCRIBABLE.path}/box`;
const plan = (id: string, more = {}) => newPlan({ name: id, price: 30, interval: 'month', stripePlanId: id, ...more });
const card = { id: 'card', object: 'card', brand: 'Visa', last4: '4242' };

const open = (box: Partial<Subscribable>, stored = {}) =>
  showPage(
    SubscriptionsSubscribePageModule,
    SubscriptionsSubscribePage,
    { id: 'box' },
    {
      [PATH]: { title: 'box', ...box },
      [PUBLISHABLE_KEY]: { publishableKey: 'pk' },
      [userPath('anna')]: { stripeCustomerId: 'cus_1' },
      ...stored,
    },
    { cloud: { '/customer/': () => ({ sources: { data: [card] } }), '/subscribe/plan': () => ({ id: 'sub_1' }) } },
  );

test('whoever wants it sent says where to, chooses a plan that is open to him, and pays for no other', async () => {
  const { page, text, database, world } = await open({
    subscriptionRequresDelivery: true,
    cta: 'Send it',
    plans: [plan('one'), plan('two', { price: 50 }), plan('students', { requiredGroups: ['students'] })],
  });
  expect(text()).toMatch(/One\. ?\$30\/month ?Two\. ?\$50\/month$/);
  page.selectedPlanIdOnAdvanced = 'one';
  expect(text()).toMatch(/Press here to select a shipping address\.$/);
  world.answers['SubscriptionsSubscribeDeliveryPage'] = { role: 'done', data: { id: 'home', streetAddress: '1 Main Street' } };
  await page.selectShipping();
  expect(text()).toMatch(/You pay \$30 today and then every month\. ?Send it \(Visa \*4242\)$/);

  await database.update(PATH, { plans: [plan('one', { archived: true }), plan('two', { price: 50 })] });
  await settled();
  expect(text()).toMatch(/\$50\/month$/);
  page.selectedPlanIdOnAdvanced = 'two';
  vi.spyOn(TestBed.inject(FcmService), 'joinTopic').mockResolvedValue(true);
  await page.subscribe(page.chosen!);
  const [stored] = database.readList<Subscription>(customerSubscriptionsPath('anna'));
  expect(stored).toMatchObject({ id: 'sub_1', planId: 'two', customerId: 'cus_1', shippingAddress: { id: 'home' } });
  expect(stored.subscribable?.plans).toHaveLength(1);
  await settled();
  expect(text()).toContain('You are already subscribed to Box. Press here to see subscriptions.');
});

test.each<[string, Partial<Subscribable>, string]>([
  ['a single price', { amount: 14.5, interval: 'week', stripePlanId: 'a' }, 'Subscribe (Visa *4242)'],
  ['plans of which none is open', { plans: [plan('one', { archived: true })] }, 'There is no plan for you at the moment.'],
  ['what is no longer offered', { archived: true }, 'None'],
  ['what is for others', { requiredGroups: ['members'], restrictedMessage: 'For members.' }, 'RestrictedFor members.'],
])('shows %s', async (_what, box, end) => {
  const { text } = await open(box);
  expect(text().endsWith(end)).toBe(true);
});

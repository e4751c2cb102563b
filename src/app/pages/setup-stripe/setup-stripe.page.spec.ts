import { TestBed } from '@angular/core/testing';

import { arePaymentKeys, PUBLISHABLE_KEY, SECRET_KEY } from '../../../records/payment';
import { PAYMENT_HOOKS, PROVIDER_WEBHOOKS } from '../../../records/subscription-payment';
import { Unsaved } from '../../services/unsaved/unsaved.service';
import { settled, showPage } from '../../testing';
import { SetupStripePageModule } from './setup-stripe.module';
import { SetupStripePage } from './setup-stripe.page';

const PAIR = ['pk_test_1', 'sk_live_1'] as const;

test.each([
  [...PAIR, true],
  ['my pk_live_', 'sk_test_', true],
  ['sk_test_1', 'pk_test_1', false],
  ['pk_test_1', null, false],
  ['pk_1', 'sk_1', false],
])('the keys %s and %s are a pair: %s', (publishable, secret, expected) => {
  expect(arePaymentKeys(publishable, secret)).toBe(expected);
});

test('with its keys the business can take cards, and each hook is registered once', async () => {
  const { page, database, text, said, world } = await showPage(SetupStripePageModule, SetupStripePage);
  world.answers = { Leave: false };
  const [hook] = PAYMENT_HOOKS;
  const mayLeave = () => TestBed.inject(Unsaved).mayLeave();
  [page.publishableKey, page.secretKey] = PAIR;
  expect(await mayLeave()).toBe(false);
  await page.submit();
  await settled();
  expect(await mayLeave()).toBe(true);
  expect([database.read(PUBLISHABLE_KEY), database.read(SECRET_KEY)]).toMatchObject([{ publishableKey: PAIR[0] }, { secretKey: PAIR[1] }]);
  expect(text()).toContain('Subscription Payment Succeeded');

  vi.spyOn(console, 'error').mockImplementation(() => {});
  await page.enableWebhook(hook);
  expect([database.readList(PROVIDER_WEBHOOKS), said.at(-1)]).toEqual([[], 'Error occurred. Try again or contact support.']);
  world.cloud = { '/webhook/add': () => ({ secret: 'whsec' }) };
  await Promise.all([page.enableWebhook(hook), page.enableWebhook(hook)]);
  await settled();
  await page.enableWebhook(hook);
  expect(database.readList(PROVIDER_WEBHOOKS)).toMatchObject([{ url: hook.url, secret: 'whsec' }]);
  expect(page.checkIfHookEngaged('sps')).toBe(true);
});

import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { ANONYMOUS, FEEDBACK } from '../../src/records/feedback';
import { blankOrder, ORDERS } from '../../src/records/order';
import { blankUser } from '../../src/records/user';
import { WEBHOOK, type Webhook } from '../../src/records/webhook';
import { readJson } from '../http';
import { startJobs } from './jobs';
import { business, time } from './testing';

/** Another system, which keeps what it is told. */
const told: Record<string, unknown>[] = [];
const receiver = createServer((request, response) => {
  void readJson(request).then((body) => {
    told.push(body);
    response.writeHead(500).end();
  });
});
beforeAll(() => new Promise<void>((ready) => receiver.listen(0, '127.0.0.1', ready)));
afterAll(() => receiver.close());

const hook = (asset: Webhook['asset'], url = `http://127.0.0.1:${(receiver.address() as AddressInfo).port}/`) => ({
  ...WEBHOOK.blank(),
  asset,
  url,
  password: `for ${asset}`,
});

it('tells other systems of each event once, of none from before, and only over the web', async () => {
  const context = business();
  const { own } = context;
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const order = (days: number) => ({
    ...blankOrder(new Date(+time - days * 24 * 3600_000)),
    uid: 'mia',
    location: 'north',
    status: 'pending',
  });
  context.clock.now = () => time;
  await own.replace('users/mia', { ...blankUser('mia', 'mia@example.com', new Date(0)), firstName: 'mia', lastName: 'torres' });
  await own.replace(`${ORDERS}/old`, order(30));
  for (const asset of ['order_received', 'order', 'feedback', 'user'] as const) await own.add(WEBHOOK.path, hook(asset));
  await own.add(WEBHOOK.path, hook('feedback', 'file:///etc/passwd'));
  await own.add(WEBHOOK.path, { ...hook('feedback'), type: 'endpoint' });
  let jobs = startJobs(context);
  await jobs.settled();
  await own.replace(`${ORDERS}/new`, { ...order(0), price: 12 });
  await own.replace(`${ORDERS}/new`, { ...order(0), price: 12, notes: 'Please ring' });
  await own.update(`${ORDERS}/old`, { status: 'done' });
  await own.replace(`${FEEDBACK}/f`, { name: ANONYMOUS, uid: 'mia', date: time, feedback: 'Nice', location: null });
  await jobs.stop();
  jobs = startJobs(context);
  await jobs.stop();

  await vi.waitFor(() => expect(told).toHaveLength(4), 20_000);
  const mia = { uid: 'mia', name: 'Mia Torres', email: 'mia@example.com' };
  const nobody = { uid: null, name: 'Somebody', email: null };
  expect(told).toEqual(
    expect.arrayContaining([
      { ...mia, location_id: 'north', order_id: 'new', products: [], price: 12, payment_method: null, password: 'for order_received' },
      expect.objectContaining({ ...mia, order_id: 'old', status_new: 'done', status_old: 'pending', password: 'for order' }),
      { ...nobody, location_id: null, feedback_id: 'f', feedback: 'Nice', password: 'for feedback' },
      expect.objectContaining({ uid: 'anna', password: 'for user' }),
    ]),
  );
  await vi.waitFor(() => expect(logged).toHaveBeenCalledTimes(5), 20_000);
  expect(logged.mock.calls.join()).toContain('its address is none of the web');
  expect(logged.mock.calls.join()).not.toContain('for order');
});

import type { ChargeRecord } from '../../../records/payment';
import { SUBSCRIPTIONS } from '../../../records/subscription';
import { settled, showPage } from '../../testing';
import { ReportSubscriptionsPageModule } from './report-subscriptions.module';
import { ReportSubscriptionsPage } from './report-subscriptions.page';

const at = (day: number) => new Date(2027, 0, day);
const charge = (day: number, invoice: string | null) =>
  ({ id: `ch_${day}`, created: +at(day) / 1000, amount: 1990, amount_refunded: 500, invoice, paid: day !== 5 }) as ChargeRecord;

test('tells who came, who left and what came in during a period, its ends included', async () => {
  const person = { subscribableTitle: 'gold', status: 'active' };
  const stored = {
    [`${SUBSCRIPTIONS}/a`]: { ...person, firstName: 'ann', created: at(3) },
    [`${SUBSCRIPTIONS}/b`]: { ...person, firstName: 'bo', status: 'cancelled', created: at(1), cancelledDate: at(5) },
  };
  const data = [charge(6, 'in'), charge(5, 'in'), charge(4, null), charge(3, 'in')];
  const { page, text, world } = await showPage(ReportSubscriptionsPageModule, ReportSubscriptionsPage, {}, stored, {
    roles: ['manager'],
    answers: { SelectDateCalendarPage: { role: 'report', data: { startTime: at(3), endTime: at(5) } } },
    cloud: { '/charges/getAll': () => ({ data, has_more: false }) },
  });
  const choose = async () => {
    if (await page.created.choose()) page.fetchSubscriptions();
    await settled();
  };
  await choose();
  expect(text()).toMatch(/Ann \(active\)created: 03.*GoldBo ---cancelled---Gold.*cancelled: 05/);
  await page.showCsv();
  expect(world.opened.at(-1)?.inputs['subscriptionCharges']).toEqual([data[1], data[3]]);
  page.listPayments();
  expect(text()).toMatch(/Payments \(2\)ch_5 amount \$19.9 \(refunded \$5\) - not paid 05.*ch_3 amount \$19.9 \(refunded \$5\) 03/);

  world.answers['SelectDateCalendarPage'] = { role: 'report', data: { startTime: at(10), endTime: at(11) } };
  await choose();
  expect(text()).toContain('No new or cancelled subscriptions in this period.');
  page.listPayments();
  expect(text()).toContain('No subscription payments recieved during this period.');
});

test('says that payments are still loading, and exports all of them', async () => {
  let arrive!: (page: object) => void;
  const pages = [{ data: [charge(5, 'in')], has_more: true }, new Promise<object>((resolve) => (arrive = resolve))];
  const { page, text, world } = await showPage(
    ReportSubscriptionsPageModule,
    ReportSubscriptionsPage,
    {},
    {},
    { roles: ['manager'], cloud: { '/charges/getAll': () => pages.shift() } },
  );
  page.created.show({ startTime: at(3), endTime: at(5) });
  void page.listPayments();
  await settled();
  expect(text()).toContain('Payments (1 so far)');
  const exported = page.showCsv();
  arrive({ data: [charge(3, 'in')], has_more: false });
  await exported;
  expect([text().includes('Payments (2)'), world.opened.at(-1)?.inputs['subscriptionCharges']]).toEqual([
    true,
    [charge(5, 'in'), charge(3, 'in')],
  ]);
});

test('does not take a refused load for no payments, and asks again for the next period', async () => {
  const answers = [() => Promise.reject(new Error('Not now.')), () => ({ data: [charge(5, 'in')], has_more: false })];
  const { page, text } = await showPage(
    ReportSubscriptionsPageModule,
    ReportSubscriptionsPage,
    {},
    {},
    { roles: ['manager'], cloud: { '/charges/getAll': () => answers.shift()?.() } },
  );
  const payments = async () => {
    page.created.show({ startTime: at(3), endTime: at(5) });
    await page.listPayments();
    await settled();
    return text();
  };
  expect(await payments()).toMatch(/Payments \(0 so far\)Not all payments could be loaded.$/);
  page.fetchSubscriptions();
  expect(await payments()).toContain('Payments (1)');
});

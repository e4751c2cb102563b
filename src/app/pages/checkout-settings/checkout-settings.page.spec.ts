import { blankStatus, CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { showPage } from '../../testing';
import { CheckoutSettingsPageModule } from './checkout-settings.module';
import { CheckoutSettingsPage } from './checkout-settings.page';

const { path, blank } = CHECKOUT_SETTINGS;
const open = (stored: Partial<CheckoutSettings> | null, cst?: string, answers = {}) =>
  showPage(CheckoutSettingsPageModule, CheckoutSettingsPage, cst ? { cst } : {}, stored ? { [path]: stored } : {}, { answers });

const HEADINGS = [
  'Payment Surchages',
  'Ordering Restrictions',
  "Order Status'",
  'Shipping',
  'Instore Payment Methods',
  'Tip Suggestions',
  'Invoice Information',
];

test.each([
  [undefined, HEADINGS],
  ['tips', ['Tip Suggestions']],
  ['nothing', []],
])('the section "%s" shows %j', async (cst, headings) => {
  const { element } = await open(blank(), cst);
  expect([...element.querySelectorAll('.fold ion-label span')].map((heading) => heading.textContent)).toEqual(headings);
});

test('saving leaves alone what other screens have stored meanwhile', async () => {
  const { page, database, said, text } = await open({ ...blank(), tipSuggestions: [5], minimum: 20 });
  const it = page.settings.record;
  page.newPaymentMethod = 'Bank Transfer';
  page.addInstorePaymentMethod(it);
  page.newTipSuggestion = 12.5;
  expect(text()).toContain('bank transfer enabled as payment method.');
  // The write of another screen that has not reached this one yet.
  const saving = page.updateSettings();
  await database.update(path, { allowDiscountCheckout: true, minimum: 30 });
  await saving;
  expect(database.read(path)).toMatchObject({
    tipSuggestions: [5, 12.5],
    instorePaymentMethods: ['bank transfer'],
    allowDiscountCheckout: true,
    minimum: 30,
  });
  expect(said).toEqual(['Saved: Saved checkout settings.']);
});

test('the first save stores the whole record', async () => {
  const { page, database } = await open(null);
  page.settings.record.businessName = 'Quellon';
  await page.updateSettings();
  expect(database.read(path)).toMatchObject({ ...blank(), businessName: 'Quellon' });
});

test('the status list is warned about while it is empty, and takes what its editor answers', async () => {
  const status = { ...blankStatus(), name: 'ready' };
  const answers: Record<string, unknown> = { CheckoutSettingsStatusCrudPage: { role: 'add', data: status } };
  const { page, database, element, text } = await open(blank(), 'order-status', answers);
  expect(text()).toContain("No Status' This will cause failure in order process. Rectify Immediately.");
  const press = (icon: string) => element.querySelector<HTMLElement>(`ion-icon[name="${icon}"]`)!.click();
  press('add-circle');
  await vi.waitFor(() => expect(text()).toContain('1 - ready'));
  await page.updateSettings();
  expect(database.read(path)).toMatchObject({ orderStatus: [status] });
  answers['CheckoutSettingsStatusCrudPage'] = { role: 'delete', data: status };
  press('brush');
  await vi.waitFor(() => expect(page.settings.record.orderStatus).toEqual([]));
});

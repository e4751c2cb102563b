import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankDiscountCode } from '../../../records/discount-code';
import { showPage } from '../../testing';
import { CheckoutSettingsManageDiscountCodesPageModule } from './checkout-settings-manage-discount-codes.module';
import { CheckoutSettingsManageDiscountCodesPage } from './checkout-settings-manage-discount-codes.page';

const codes = [
  { ...blankDiscountCode(), name: 'iron', onlyProduct: 'kettlebell' },
  { ...blankDiscountCode(), name: 'massage', onlyBookable: 'massage' },
  { ...blankDiscountCode(), name: 'spring' },
];

test.each([
  [{}, 'Discounts', [0, 1, 2], ['Enable Store Discounts', 'Enable Booking Discounts']],
  [{ mode: 'store' }, 'Store Discounts', [0, 2], ['Enable Store Discounts']],
  [{ mode: 'booking' }, 'Booking Discounts', [1, 2], ['Enable Booking Discounts']],
])('%o shows its codes and switches, and opens a code by its place in the whole list', async (query, title, places, switches) => {
  const stored = { [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), discountCodes: codes } };
  const { page, element, went } = await showPage(
    CheckoutSettingsManageDiscountCodesPageModule,
    CheckoutSettingsManageDiscountCodesPage,
    {},
    stored,
    { query },
  );
  expect(element.querySelector('ion-title')?.textContent).toBe(title);
  expect(page.returnRelevantCodes().map(({ place }) => place)).toEqual(places);
  expect([...element.querySelectorAll('ion-toggle')].map((toggle) => toggle.textContent?.trim())).toEqual(switches);
  element.querySelectorAll<HTMLElement>('ion-icon[name="brush"]')[1].click();
  await vi.waitFor(() => expect(went).toEqual([`/checkout/manager/discount/${places[1]}`]));
});

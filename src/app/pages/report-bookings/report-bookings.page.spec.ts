import { BOOKINGS_ARCHIVE } from '../../../records/booking';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { settled, showPage } from '../../testing';
import { ReportBookingsPageModule } from './report-bookings.module';
import { ReportBookingsPage } from './report-bookings.page';

test('lists the ways to pay in the store though the sales arrive before them', async () => {
  const sale = {
    startTime: new Date(),
    paymentMethod: 'cash',
    paid: true,
    paymentAmount: 20,
    refundedAmount: 0,
    bookable: {},
    bookableItem: {},
  };
  const stored = { [`${BOOKINGS_ARCHIVE}/a`]: sale };
  const { text, database } = await showPage(ReportBookingsPageModule, ReportBookingsPage, {}, stored, { roles: ['manager'] });
  expect(text()).toMatch(/Total \(1\).*No "stripe" bookings.*No "unpaid" bookings/);
  await database.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), instorePaymentMethods: ['cash'] });
  await settled();
  expect(text()).toContain('Cash (1)');
});

import { TestBed } from '@angular/core/testing';

import { blankOrder, blankShippingAddress, type Order } from '../../../records/order';
import { SHIPPING_METHOD } from '../../../records/shipping-method';
import { settled, showPage } from '../../testing';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { StaffDetailOrderPageModule } from './staff-detail-order.module';
import { StaffDetailOrderPage } from './staff-detail-order.page';

test('tells how and where the order reaches the customer', async () => {
  const { text } = await showPage(StaffDetailOrderPageModule, StaffDetailOrderPage);
  const order: Order = {
    ...blankOrder(new Date(0)),
    shippingMethod: { ...SHIPPING_METHOD.blank(), name: 'pick-up' },
    shippingAddress: { ...blankShippingAddress(), recipientName: 'ann lee', streetAddress: '1 Main St', city: 'Perth', country: null },
    notes: `${'ring twice '.repeat(40)}beware of the dog`,
  };
  TestBed.inject(UserDetailService).selectedOrder = order;
  await settled();
  expect(text()).toContain('Shipping Method: Pick-Up Ann Lee1 Main St Perth');
  expect(text()).toContain('Beware Of The Dog');
  const forged = { shippingMethod: null, inappFeesApplied: 'a lot', tipIncluded: 2 } as never;
  TestBed.inject(UserDetailService).selectedOrder = { ...order, ...(forged as object) };
  expect(text()).not.toMatch(/Shipping Method|Fees/);
  expect(text()).toContain('Tip: $2.00');
});

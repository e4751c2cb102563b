import { TestBed } from '@angular/core/testing';

import { setScene, settled } from '../../testing';
import { UserMyShippingAddressesPageModule } from './user-my-shipping-addresses.module';
import { UserMyShippingAddressesPage } from './user-my-shipping-addresses.page';

test('nobody reads that he has no address before the database has answered', async () => {
  await setScene({}, {}, [UserMyShippingAddressesPageModule]);
  const fixture = TestBed.createComponent(UserMyShippingAddressesPage);
  fixture.autoDetectChanges();
  const text = () => (fixture.nativeElement as HTMLElement).textContent;
  expect(text()).not.toContain('None');
  await settled();
  expect(text()).toContain('None');
});

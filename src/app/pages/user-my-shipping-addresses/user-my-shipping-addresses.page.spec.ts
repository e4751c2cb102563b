import { TestBed } from '@angular/core/testing';

import { blankUser, userPath } from '../../../records/user';
import { AuthService } from '../../services/auth/auth.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { ShippingService } from '../../services/shipping/shipping.service';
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

test('nor after a visitor has signed in', async () => {
  const { world } = await setScene({ [userPath('anna')]: blankUser('anna', 'anna@quellon.test', new Date(0)) }, { user: null });
  const shipping = TestBed.inject(ShippingService);
  await settled();
  expect(shipping.loadingAddresses).toBe(false);
  world.passwords.set('anna@quellon.test', 'secret');
  const told: boolean[] = [];
  TestBed.inject(AuthService).account.subscribe(() => told.push(shipping.loadingAddresses));
  await TestBed.inject(SignInService).signIn('anna@quellon.test', 'secret');
  await settled();
  expect([...told, shipping.loadingAddresses]).toEqual([false, true, false]);
});

import { TestBed } from '@angular/core/testing';

import { blankOrder } from '../../../records/order';
import { setScene, settled } from '../../testing';
import { SignInService } from '../firebase/sign-in.service';
import { UserDetailService } from './userDetail.service';

const order = { ...blankOrder(new Date(0)), id: 'o1' };

/** Loads the app anew in the same browser tab. */
async function reload(user: string | null) {
  window.dispatchEvent(new Event('pagehide'));
  TestBed.resetTestingModule();
  await setScene({}, { user });
  return TestBed.inject(UserDetailService);
}

afterEach(() => sessionStorage.clear());

test('an opened record outlives a reload with its times, and nothing else', async () => {
  await setScene();
  TestBed.inject(UserDetailService).selectedOrder = order;
  expect((await reload('anna')).selectedOrder).toEqual(order);
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect(TestBed.inject(UserDetailService).selectedOrder).toBeNull();
});

test('whoever comes after a reload gets nothing of it', async () => {
  await setScene();
  TestBed.inject(UserDetailService).selectedOrder = order;
  expect((await reload('ben')).selectedOrder).toBeNull();
});

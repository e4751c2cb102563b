import { TestBed } from '@angular/core/testing';
import { SwPush } from '@angular/service-worker';
import { EMPTY } from 'rxjs';

import { settled } from '../../testing';
import { BrowserPush } from './browser-push';

test('notices are asked for at a tap, which Safari and Firefox demand', async () => {
  const requestPermission = vi.fn(async () => 'denied');
  vi.stubGlobal('Notification', { permission: 'default', requestPermission });
  const worker = { isEnabled: true, messages: EMPTY, notificationClicks: EMPTY };
  TestBed.configureTestingModule({ providers: [{ provide: SwPush, useValue: worker }] });
  const token = TestBed.inject(BrowserPush).token();
  await settled();
  expect(requestPermission).not.toHaveBeenCalled();
  document.body.click();
  expect(requestPermission).toHaveBeenCalledOnce();
  expect(await token).toBeNull();
  vi.unstubAllGlobals();
});

import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { SwUpdate } from '@angular/service-worker';
import { NEVER } from 'rxjs';

import { setScene, settled } from '../../testing';
import { Outgoing } from '../database/outgoing.service';
import { DeviceMap } from '../device/device-map';
import { Unsaved } from '../unsaved/unsaved.service';
import { rendererMissed } from './missed-part';
import { UpdatesService } from './updates.service';

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  vi.stubGlobal('fetch', () => Promise.resolve(new Response()));
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const start = async () => {
  const worker = { versionUpdates: NEVER, unrecoverable: NEVER };
  const scene = await setScene({}, { url: '/profile', providers: [{ provide: SwUpdate, useValue: worker }] });
  TestBed.inject(UpdatesService).start();
  return scene;
};

test('a missed page does not start the app again while a change waits to be sent or is being written', async () => {
  const { said } = await start();
  const router = TestBed.inject(Router);
  const missed = new TypeError('Failed to fetch dynamically imported module: http://localhost/chunk-1.js');
  router.resetConfig([{ path: 'hours', loadComponent: () => Promise.reject(missed) }]);
  const open = async () => {
    await router.navigateByUrl('/hours').catch(() => {});
    vi.advanceTimersByTime(2000);
    await settled();
    return said.at(-1);
  };
  let answer = () => {};
  void TestBed.inject(Outgoing).follow([], new Promise((sent) => (answer = sent)));
  expect(await open()).toContain('without a connection');

  answer();
  const written = TestBed.inject(Unsaved).guard(document.body, () => true);
  expect(await open()).toContain('Save what you are writing');
  written();
});

test('what draws texts, when missed, does not start the app again before what is being written is saved', async () => {
  new DeviceMap('restarts').set(location.hash.slice(1), Date.now()); // another start within the minute is only told of
  const { said } = await start();
  const written = TestBed.inject(Unsaved).guard(document.body, () => true);
  const later = async () => {
    vi.advanceTimersByTime(2000);
    await settled();
    return said.length;
  };
  rendererMissed.next(new TypeError('Failed to fetch dynamically imported module: http://localhost/chunk-1.js'));
  expect([await later(), await later()]).toEqual([0, 0]);
  written();
  expect(await later()).toBe(1);
});

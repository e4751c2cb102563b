import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { SwUpdate } from '@angular/service-worker';
import { NEVER } from 'rxjs';

import { setScene, settled } from '../../testing';
import { Outgoing } from '../database/outgoing.service';
import { Unsaved } from '../unsaved/unsaved.service';
import { UpdatesService } from './updates.service';

test('a missed page does not start the app again while a change waits to be sent or is being written', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  vi.stubGlobal('fetch', () => Promise.resolve(new Response()));
  const worker = { versionUpdates: NEVER, unrecoverable: NEVER };
  const { said } = await setScene({}, { url: '/profile', providers: [{ provide: SwUpdate, useValue: worker }] });
  TestBed.inject(UpdatesService).start();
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
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

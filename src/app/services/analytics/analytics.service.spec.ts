import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';

import { ANALYTICS_PATH, type SessionLog, sessionLogsPath } from '../../../records/session-log';
import { setScene, settled } from '../../testing';
import { Device } from '../device/device.service';
import { AnalyticsService } from './analytics.service';

async function begin(isPhone = false) {
  const scene = await setScene({}, { providers: [{ provide: Device, useValue: { isPhone } }] });
  const analytics = TestBed.inject(AnalyticsService);
  const page = { document: document.implementation.createHTMLDocument() } as unknown as Window;
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  analytics.initialize(page);
  return { ...scene, analytics, hits: () => page.ga?.q ?? [], page };
}

test('counts events and pages on the web once there is an id for it, and keeps all of them in the log', async () => {
  const { analytics, database, hits, page } = await begin();
  analytics.sendEvent('send', 'feedback');
  await database.replace(ANALYTICS_PATH, { trackingId: 'UA-1' });
  await vi.waitFor(() => expect(analytics.gaActive).toBe(true));
  expect(hits()).toHaveLength(5);
  expect([hits()[0], page.document.scripts.length]).toEqual([['create', 'UA-1', { storage: 'none' }], 1]);
  await TestBed.inject(Router).navigateByUrl('/menu');
  analytics.sendEvent('booking', 'paid', null, 20);
  expect(hits().slice(5)).toEqual([
    ['set', 'page', '/menu'],
    ['send', 'pageview'],
    ['send', 'event', { eventCategory: 'booking', eventAction: 'paid', eventLabel: null, eventValue: 20 }],
  ]);
  expect(analytics.events.map(({ log }) => log)).toEqual(['send feedback null null', 'booking paid null 20']);
  expect(analytics.routes.map(({ log }) => log)).toEqual(['/menu']);
});

test('a phone stores the whole run each time the app leaves the screen', async () => {
  const { analytics, database } = await begin(true);
  vi.spyOn(console, 'error').mockImplementation(() => {}); // there is no phone to count on
  analytics.sendEvent('one', 'a');
  for (const _ of 'ab') {
    TestBed.inject(Platform).pause.next();
    await settled();
  }
  const stored = database.readList<SessionLog>(sessionLogsPath('anna'));
  expect(stored.map(({ logs }) => logs.filter(({ type }) => type === 'event').length)).toEqual([1, 1]);
  const pauses = stored.map(({ logs }) => logs.filter(({ log }) => log === 'pausing application').length);
  expect(pauses.sort()).toEqual([1, 2]);
});

/*
 * Opens the webhook form on a stored hook, whose test event goes to a fake cloud, and on a new
 * one, whose request text follows what is typed. The password runs through both: it has to be in
 * what is sent and shown, but not in what is logged.
 */
import { WEBHOOK } from '../../../records/webhook';
import { settled, showPage } from '../../testing';
import { StaffWebhooksCrudPageModule } from './staff-webhooks-crud.module';
import { StaffWebhooksCrudPage } from './staff-webhooks-crud.page';

/**
 * Hides the global URL class within these tests.
 */
const URL = 'https://other.example/hook';

test('a hook is tried with an event of its type, and its password stays out of the log', async () => {
  // The quote in the password matters: JSON writes it as \", so a search for the password as typed
  // would not find it in the answer.
  const hook = { ...WEBHOOK.blank(), asset: 'order_received' as const, url: URL, password: 'open"sesame' };
  const { page, said, world } = await showPage(
    StaffWebhooksCrudPageModule,
    StaffWebhooksCrudPage,
    { whid: 'h' },
    { [`${WEBHOOK.path}/h`]: hook },
  );
  const logged = [vi.spyOn(console, 'log'), vi.spyOn(console, 'error')].map((spy) => spy.mockImplementation(() => {}));
  // This receiver sends back what it was sent, so its answer holds the password.
  world.cloud = { [URL]: (body: object) => body };
  await page.sendTest();
  const sent =
    '{"uid":"test","name":"test test","email":"test@example.com","location_id":"test","order_id":"test","products":[],"price":15,"payment_method":"test","password":"open\\"sesame"}';
  expect(said).toEqual([`Test Complete: ${sent}`]);
  world.cloud = { [URL]: () => Promise.reject(new Error(hook.password)) };
  await page.sendTest();
  expect(said[1]).toMatch(/^Test Error: {"status":404/);
  // The text must begin with a brace and have no "sesame" after it, which also fails if nothing
  // was logged.
  for (const spy of logged) expect(spy.mock.calls.join()).toMatch(/^{(?!.*sesame)/);
});

test('an endpoint shows the request that it waits for', async () => {
  const { page, fixture, text, database } = await showPage(StaffWebhooksCrudPageModule, StaffWebhooksCrudPage, { whid: 'add' });
  const { record } = page.editor;
  Object.assign(record, { url: URL, type: 'endpoint', point: 'booking_placeholder' });
  // The record is changed from outside the template, so the view has to be marked before its text
  // is read again.
  fixture.changeDetectorRef.markForCheck();
  expect(text()).toContain('"password": "password", "event_title": "ADD_EVENT_TITLE_HERE", "bookable_id": "PRESS_[+]_TO_SELECT"');
  record.password = 'sesame';
  page.webhookBookableId = 'massage';
  fixture.changeDetectorRef.markForCheck();
  expect(text()).toContain('"password": "sesame", "event_title": "ADD_EVENT_TITLE_HERE", "bookable_id": "massage"');
  await page.editor.add();
  await settled();
  expect(database.readList(WEBHOOK.path)).toMatchObject([{ type: 'endpoint', url: URL, password: 'sesame' }]);
});

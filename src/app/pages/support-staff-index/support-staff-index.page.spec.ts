import { TestBed } from '@angular/core/testing';

import type { StaffDisplayRecord } from '../../../records/staff-display';
import { type SupportMessage, supportPath } from '../../../records/support-message';
import { blankSupportRequest, SUPPORT_REQUESTS, type SupportRequest } from '../../../records/support-request';
import { blankUser } from '../../../records/user';
import { SupportService } from '../../services/support/support.service';
import { settled, showPage } from '../../testing';
import { SupportStaffResponderPageModule } from '../support-staff-responder/support-staff-responder.module';
import { SupportStaffResponderPage } from '../support-staff-responder/support-staff-responder.page';
import { SupportStaffIndexPageModule } from './support-staff-index.module';
import { SupportStaffIndexPage } from './support-staff-index.page';

const person = (uid: string, activeLocation: string) => ({
  ...blankUser(uid, `${uid}@quellon.test`, new Date(0)),
  firstName: uid,
  activeLocation,
});
const request = (uid: string, location: string): SupportRequest => ({
  ...blankSupportRequest(person(uid, location)),
  lastMessageContent: '<b>Hi</b>',
});
const LIAM = { 'users/liam': person('liam', 'north') };

test('lists who waits at the present location, and keeps its counter in step', async () => {
  const { page, database, text, element, went } = await showPage(
    SupportStaffIndexPageModule,
    SupportStaffIndexPage,
    {},
    {
      ...LIAM,
      [`${SUPPORT_REQUESTS}/ben`]: request('ben', 'north'),
      [`${SUPPORT_REQUESTS}/eva`]: { ...request('eva', 'north'), firstName: { no: 'name' }, photo: 7 },
      [`${SUPPORT_REQUESTS}/tom`]: request('tom', 'south'),
      'staffDisplay/north': { newCustomerSupportMessages: 9 },
      'staffDisplay/south': { newCustomerSupportMessages: 0 },
    },
    { user: 'liam', roles: ['staff'] },
  );
  const counter = (location: string) =>
    database.read<StaffDisplayRecord & { id: string }>(`staffDisplay/${location}`)?.newCustomerSupportMessages;
  expect(element.querySelectorAll('ion-item-sliding')).toHaveLength(2);
  expect(text()).toContain('Ben"<b>Hi</b>"');
  expect(counter('north')).toBe(2);

  await database.update('staffDisplay/north', { newCustomerSupportMessages: 0 }); // a colleague was quicker
  await settled();
  await page.osSupportReqDone(page.requests![0]);
  await settled();
  expect([page.requests?.map(({ id }) => id), counter('north')]).toEqual([['eva'], 0]);

  await database.update('users/liam', { activeLocation: 'south' });
  await settled();
  expect([page.requests?.map(({ id }) => id), counter('south')]).toEqual([['tom'], 1]);
  page.openThread(page.requests![0]);
  await settled();
  expect([TestBed.inject(SupportService).subjectOsSupportRequest?.uid, went]).toEqual(['tom', ['/supportStaffResponder']]);
});

test('an answer stands in the thread of the customer who was picked; without one the inbox opens', async () => {
  const { page, database, went } = await showPage(SupportStaffResponderPageModule, SupportStaffResponderPage, {}, LIAM, {
    user: 'liam',
    providers: [
      {
        provide: SupportService,
        useFactory: () => Object.assign(new SupportService(), { subjectOsSupportRequest: request('ben', 'north') }),
      },
    ],
  });
  page.chat.draft.content = ' ';
  page.chat.sendMessage();
  await settled();
  expect(database.readList<SupportMessage>(supportPath('ben'))).toMatchObject([
    { uid: 'liam', staff: true, customerUid: 'ben', customerActiveLocation: 'north', messageContent: ' ' },
  ]);
  expect(page.chat.lines()).toMatchObject([{ own: true, text: ' ' }]);
  await page.delete(page.chat.lines()![0]);
  await settled();
  expect([page.chat.lines(), went]).toEqual([[], []]);

  TestBed.resetTestingModule();
  const reloaded = await showPage(SupportStaffResponderPageModule, SupportStaffResponderPage, {}, LIAM, { user: 'liam' });
  expect(reloaded.went).toEqual(['/supportStaffIndex']);
});

import { TestBed } from '@angular/core/testing';

import { customerFeedbackPath, FEEDBACK, FEEDBACK_ARCHIVE, type FeedbackRecord } from '../../../records/feedback';
import { LOCATION } from '../../../records/location';
import { type SessionLog, sessionLogsPath } from '../../../records/session-log';
import type { StaffDisplayRecord } from '../../../records/staff-display';
import { blankUser, DEFAULT_PHOTO } from '../../../records/user';
import { OWN_SOURCE } from '../../services/database/database.service';
import { Unsaved } from '../../services/unsaved/unsaved.service';
import { settled, showPage } from '../../testing';
import { FeedbackStaffPageModule } from '../feedback-staff/feedback-staff.module';
import { FeedbackStaffPage } from '../feedback-staff/feedback-staff.page';
import { FeedbackCrudPageModule } from './feedback-crud.module';
import { FeedbackCrudPage } from './feedback-crud.page';

const user = {
  ...blankUser('anna', 'anna@quellon.test', new Date(0)),
  firstName: 'anna',
  lastName: 'dam',
  photo: '/me.png',
  activeLocation: 'gone',
};
const stored = { 'users/anna': user, [`${LOCATION.path}/north`]: LOCATION.blank() };

test('feedback reaches the business and the customer’s own list, with his name or without', async () => {
  const { page, database, said, went } = await showPage(FeedbackCrudPageModule, FeedbackCrudPage, {}, stored);
  const sent = () => database.readList<FeedbackRecord>(FEEDBACK, { orderBy: ['feedback'] });
  page.record!.feedback = '1 ';
  void page.sendFeedback();
  void page.sendFeedback(); // a double tap
  await settled();
  expect(sent()).toMatchObject([{ name: 'anna dam', photoUrl: '/me.png', feedback: '1 ', location: 'north', status: 'new' }]);
  expect([said, went]).toEqual([['Thanks: Thanks for your feedback.'], ['/feedback']]);

  const next = TestBed.createComponent(FeedbackCrudPage).componentInstance;
  await settled();
  next.setAnon();
  Object.assign(next.record!, { feedback: '2', logsIncluded: true });
  await next.sendFeedback();
  expect(sent()[1]).toMatchObject({ name: 'anonymous', uid: 'anna', photoUrl: DEFAULT_PHOTO, logsIncluded: true });
  expect(database.readList(customerFeedbackPath('anna'), { orderBy: ['feedback'] })).toEqual(sent());
  expect(database.readList<SessionLog>(sessionLogsPath('anna'))).toHaveLength(1);
});

test('nobody is thanked for what was refused, or loses it', async () => {
  const { page, said, went, database } = await showPage(FeedbackCrudPageModule, FeedbackCrudPage, {}, stored);
  const leave = () => TestBed.inject(Unsaved).mayLeave();
  expect([await leave(), said]).toEqual([true, []]);
  page.record!.feedback = 'A long text';
  const source = TestBed.inject(OWN_SOURCE);
  const { commit } = source;
  source.commit = () => Promise.reject(new Error('No'));
  await page.sendFeedback();
  expect([said, went, page.record?.feedback]).toEqual([['An error occurred.'], [], 'A long text']);
  await leave();
  expect(said.at(-1)).toContain('not saved');
  source.commit = commit;
  await page.sendFeedback();
  await leave();
  expect([said.at(-1), database.readList(FEEDBACK).length]).toEqual(['Thanks: Thanks for your feedback.', 1]);
});

test('staff review what was said at their location, the first one without a valid choice, and put it away', async () => {
  const piece = (status: string, location: string, feedback: unknown = '<b>Good</b>') => ({
    name: 'anna',
    date: new Date(),
    feedback,
    status,
    location,
  });
  const { page, database, text } = await showPage(
    FeedbackStaffPageModule,
    FeedbackStaffPage,
    {},
    {
      ...stored,
      [`${FEEDBACK}/a`]: piece('new', 'north'),
      [`${FEEDBACK}/b`]: piece('reviewed', 'north'),
      [`${FEEDBACK}/c`]: piece('new', 'south'),
      'staffDisplay/north': { newFeedback: 7, reviewedFeedback: 7 },
    },
    { roles: ['staff'] },
  );
  expect(text()).toContain('<b>Good</b>');
  expect(database.read<StaffDisplayRecord & { id: string }>('staffDisplay/north')).toMatchObject({ newFeedback: 1, reviewedFeedback: 1 });
  page.toggleNewFilter();
  await settled();
  expect(page.desk.records?.map(({ id }) => id)).toEqual(['a']);
  await page.markReviewed('a');
  await settled();
  expect(text()).toContain('You currently have no outstanding "Feedback".');
  page.toggleNewFilter();
  await settled();
  await page.archiveFeedback(page.desk.records!.find(({ id }) => id === 'a')!);
  await settled();
  expect(page.desk.records?.map(({ id }) => id)).toEqual(['b']);
  expect(database.read(`${FEEDBACK_ARCHIVE}/a`)).toMatchObject({ id: 'a', status: 'reviewed', feedback: '<b>Good</b>' });
});

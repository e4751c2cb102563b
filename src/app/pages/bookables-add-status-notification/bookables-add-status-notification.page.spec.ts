import { showPage } from '../../testing';
import { BookablesAddStatusNotificationPageModule } from './bookables-add-status-notification.module';
import { BookablesAddStatusNotificationPage } from './bookables-add-status-notification.page';

test('a word brings its own text, and later the text as it was changed', async () => {
  const status = { status: 'paid', message: 'Thanks' };
  const inputs = { mode: 'edit', status };
  const { page } = await showPage(BookablesAddStatusNotificationPageModule, BookablesAddStatusNotificationPage, {}, {}, { inputs });
  expect(page.chosen).toBeNull();
  page.setStatusDefault('cancelled');
  expect(page.subjectStatusNotification().message).toContain('booking cancelled. #bookable#');
  page.subjectStatusNotification().message = 'See you another time';
  page.setStatusDefault('request');
  page.setStatusDefault('cancelled');
  expect([page.subjectStatusNotification().message, status.message]).toEqual(['See you another time', 'Thanks']);
});

import { page } from './page';

const recurringNotes = ['', '/:notetemplate', '/:ncid/ncid'].map((end) => `addnoterecurring/:uid${end}`);
const reminders = () => import('../pages/reminder-crud/reminder-crud.module');
const programs = () => import('../pages/notification-subscribe/notification-subscribe.module');

export const notifications = [
  page('notifications', () => import('../pages/notifications/notifications.module'), 'signed in'),
  page('notifications/:nid', () => import('../pages/notification-details/notification-details.module')),
  page('notifications/manager', () => import('../pages/notification-manager/notification-manager.module'), 'staff'),
  page('notifications/send/:nid', () => import('../pages/notification-crud/notification-crud.module'), 'staff'),
  page('notificationprograms/manager', () => import('../pages/notification-settings/notification-settings.module'), 'staff'),
  page(
    'notificationprograms/manager/:npid',
    () => import('../pages/notification-settings-crud/notification-settings-crud.module'),
    'staff',
  ),
  page('mynotifications', programs, 'signed in'),
  page('staffnotifications', programs, 'staff'),
  page(['addreminder/:uid', ...recurringNotes], reminders, 'signed in'),
  page('controls/users/:uid/addreminder', reminders, 'staff'),
  page(
    ['myreminders', 'reminder-display', 'myrecurringnotes', 'myrecurringnotes/:ncid'],
    () => import('../pages/reminders-my/reminders-my.module'),
    'signed in',
  ),
];

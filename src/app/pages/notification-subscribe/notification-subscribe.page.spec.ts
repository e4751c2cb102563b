import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { NOTIFICATION_PROGRAM, type NotificationProgram } from '../../../records/notification-program';
import { FcmService } from '../../services/fcm/fcm.service';
import { type Options, settled, setScene } from '../../testing';
import { NotificationSubscribePageModule } from './notification-subscribe.module';
import { NotificationSubscribePage } from './notification-subscribe.page';

const program: NotificationProgram = { ...NOTIFICATION_PROGRAM.blank(), id: 'last minute', name: 'last minute' };
const stored = {
  [`${NOTIFICATION_PROGRAM.path}/last minute`]: program,
  [`${NOTIFICATION_PROGRAM.path}/members`]: { ...program, id: 'members', requiredGroups: ['gold'] },
  [`${NOTIFICATION_PROGRAM.path}/director`]: { ...program, id: 'director' }, // imported with the id of a role
  'location/location/locations/north': { name: 'north' },
};

async function open(url: string, followed: boolean, options: Options = {}) {
  const topics: string[] = [];
  const change = (way: string) => async (topic: string) => {
    topics.push(way + topic);
    return followed;
  };
  const fcm = { joinTopic: change('+'), leaveTopic: change('-') };
  const scene = await setScene(stored, { ...options, providers: [{ provide: FcmService, useValue: fcm }] }, [
    NotificationSubscribePageModule,
  ]);
  await TestBed.inject(Router).navigateByUrl(url);
  const fixture = TestBed.createComponent(NotificationSubscribePage);
  fixture.autoDetectChanges();
  await settled();
  const tap = async () => {
    await fixture.componentInstance.toggleNotificationTopicSubscriptions(new Event('click'), program);
    await settled();
  };
  return { ...scene, topics, tap, page: fixture.componentInstance, memberships: () => scene.database.readList('users/anna/groups') };
}

test('a subscription stands with the device and with the profile', async () => {
  const { page, tap, topics, said, memberships } = await open('/mynotifications', true);
  expect(page.programs.map(({ id }) => id)).toEqual(['last minute']);
  await tap();
  expect(memberships()).toEqual([{ ...program, type: 'notifications' }]);
  await tap();
  expect(memberships()).toEqual([]);
  expect(topics).toEqual(['+lastminute', '-lastminute']);
  expect(said).toEqual([
    'Subscribed: You are now subscribed to last minute notifications.',
    'Unsubscribed: You are now unsubscribed from last minute notifications.',
  ]);
});

test('nobody reads that there are no programmes before the database has answered', async () => {
  await setScene({}, {}, [NotificationSubscribePageModule]);
  const fixture = TestBed.createComponent(NotificationSubscribePage);
  fixture.autoDetectChanges();
  const text = () => (fixture.nativeElement as HTMLElement).textContent;
  expect(text()).not.toContain('No custom notification programs');
  await settled();
  expect(text()).toContain('No custom notification programs');
});

test('a device that cannot follow the topic leaves the profile alone', async () => {
  const { tap, said, memberships } = await open('/mynotifications', false);
  await tap();
  expect([said, memberships()]).toEqual([['Unable to update push notifications on this device.'], []]);
});

test('staff hear of the locations that they choose', async () => {
  const { page, said, database } = await open('/staffnotifications', true, { roles: ['staff'] });
  expect(page.forStaff).toBe(true);
  await page.toggleStaffNotification('north');
  await settled();
  const notices = { name: 'staff-north', id: 'staff-north', index: 100, type: 'notifications' };
  expect(database.read('users/anna/groups/staff-north')).toEqual(notices);
  await page.toggleStaffNotification('north');
  expect(database.read('users/anna/groups/staff-north')).toBeNull();
  expect(said).toEqual([
    'Notifications On: Staff notifications are now enabled for your account',
    'Notifications Off: Staff notifications are now disabled for your account',
  ]);
});

import { TestBed } from '@angular/core/testing';

import { type Notice, noticesPath } from '../../../records/notice';
import { type PushToken, pushTokensPath } from '../../../records/push-token';
import { setScene } from '../../testing';
import { FcmService } from './fcm.service';

const notice = (title: string, hour: number): Notice => ({
  id: null,
  title,
  body: 'It is time.',
  route: null,
  sentAt: new Date(Date.UTC(2027, 0, 1, hour)),
  seen: false,
});

test('messages of the last hours share one toast, a later one has its own, and none comes twice', async () => {
  const path = noticesPath('anna');
  const { database, said } = await setScene({
    [`${path}/b`]: notice('Yoga', 2),
    [`${path}/a`]: notice('Boxing', 1),
    [`${path}/c`]: notice('Boxing', 0),
  });
  TestBed.inject(FcmService).listenToNotifications();
  await vi.waitFor(() => expect(said).toEqual(['Yoga : It is time.\nBoxing : It is time.']));
  await database.add(path, notice('Pilates', 3));
  await vi.waitFor(() => expect(said.slice(1)).toEqual(['Pilates : It is time.']));
});

test('a message about the page that is open says nothing new', async () => {
  const path = noticesPath('anna');
  const { database, said } = await setScene({ [`${path}/a`]: { ...notice('Answer', 1), route: '/support' } }, { url: '/support' });
  TestBed.inject(FcmService).listenToNotifications();
  await vi.waitFor(() => expect(database.read(`${path}/a`)).toMatchObject({ seen: true }));
  await database.add(path, { ...notice('Order', 2), route: '/purchases' });
  await vi.waitFor(() => expect(said).toEqual(['Order : It is time.']));
});

test('a device has one token, stored with whoever is signed in', async () => {
  const { database } = await setScene();
  const fcm = TestBed.inject(FcmService);
  await fcm.getToken();
  await fcm.getToken();
  await fcm.saveTokenToFirestore('');
  expect(database.readList<PushToken & { id: string }>(pushTokensPath('anna'))).toMatchObject([{ userId: 'anna' }]);

  TestBed.resetTestingModule();
  const visitor = await setScene({}, { user: null });
  await TestBed.inject(FcmService).getToken();
  expect(visitor.database.readList(pushTokensPath('anna'))).toEqual([]);
});

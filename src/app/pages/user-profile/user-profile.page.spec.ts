import { TestBed } from '@angular/core/testing';

import { LOCATION } from '../../../records/location';
import { PROFILE_SETTINGS } from '../../../records/profile-settings';
import { newMenuEntry } from '../../../records/theme';
import { blankUser, userPath } from '../../../records/user';
import { SignInService } from '../../services/firebase/sign-in.service';
import { settled, showPage } from '../../testing';
import { UserProfilePageModule } from './user-profile.module';
import { UserProfilePage } from './user-profile.page';

const link = (title: string, audience = {}) => newMenuEntry({ title, ...audience });
const stored = {
  [`${LOCATION.path}/a`]: { ...LOCATION.blank(), name: 'Fitzroy' },
  [`${LOCATION.path}/b`]: { ...LOCATION.blank(), name: 'Carlton' },
  [userPath('anna')]: { activeLocation: 'b' },
  // No flag for the phone: it is off.
  [PROFILE_SETTINGS.path]: {
    showLocation: true,
    showPaymentCards: true,
    customPages: [
      link('everybody', { requiredGroups: ['all'], authStates: ['authenticated'] }),
      link('visitors', { authStates: ['unauthenticated'] }),
      link('elsewhere', { availableAt: ['a'] }),
      link('nobody', { restrictedGroups: ['all'] }),
    ],
  },
};

test('shows what the settings offer this user, and stores changed details trimmed and in small letters', async () => {
  const { page, text, database } = await showPage(UserProfilePageModule, UserProfilePage, {}, stored);
  const cards = text();
  for (const shown of ['Everybody', 'Carlton', 'anna@quellon.test', 'Logout']) expect(cards).toContain(shown);
  for (const hidden of ['Visitors', 'Elsewhere', 'Nobody', 'My Cards', '+61', 'Profile Picture']) expect(cards).not.toContain(hidden);

  expect(page.isChanged('firstName')).toBe(false);
  page.details.record.firstName = ' Anna  Maria ';
  expect(page.isChanged('firstName')).toBe(true);
  await database.update(userPath('anna'), { phone: '498765432' }); // on her phone meanwhile
  await settled();
  await page.saveUserDetailChanges();
  await settled();
  expect(database.read(userPath('anna'))).toMatchObject({ firstName: 'anna maria', phone: '498765432' });
  expect(page.isChanged('firstName')).toBe(false);
});

test('the next user of the device saves nothing of the one before', async () => {
  const ben = { ...blankUser('ben', 'ben@quellon.test', new Date(0)), firstName: 'ben', lastName: 'ode' };
  const { page, world, database } = await showPage(UserProfilePageModule, UserProfilePage, {}, { ...stored, [userPath('ben')]: ben });
  page.details.record.lastName = 'smith';
  world.passwords.set('ben@quellon.test', 'secret');
  await TestBed.inject(SignInService).signIn('ben@quellon.test', 'secret');
  await settled();
  page.details.record.phone = '412345678';
  await page.saveUserDetailChanges();
  expect(database.read(userPath('ben'))).toMatchObject({ firstName: 'ben', lastName: 'ode', phone: '412345678' });
});

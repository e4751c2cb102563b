import { LOCATION } from '../../../records/location';
import { PROFILE_SETTINGS } from '../../../records/profile-settings';
import { newMenuEntry } from '../../../records/theme';
import { userPath } from '../../../records/user';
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
  page.typed.firstName = ' Anna Maria ';
  expect(page.isChanged('firstName')).toBe(true);
  await page.saveUserDetailChanges();
  await settled();
  expect(database.read(userPath('anna'))).toMatchObject({ firstName: 'anna maria', lastName: '', phone: '' });
  expect(page.isChanged('firstName')).toBe(false);
});

import { blankUser, membershipsPath, userPath, type UserRecord } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { settled, showPage } from '../../testing';
import { UserProfileAuditorStaffPageModule } from './user-profile-auditor-staff.module';
import { UserProfileAuditorStaffPage } from './user-profile-auditor-staff.page';

const person = (uid: string, known: Partial<UserRecord>) => ({
  [userPath(uid)]: { ...blankUser(uid, `${uid}@quellon.test`, new Date(0)), firstName: uid, ...known },
});
const stored = {
  ...person('ben', { lastName: 'webb', stripeCustomerId: 'cus_1' }),
  ...person('cleo', {}),
  [`${USER_GROUP.path}/gold`]: { ...USER_GROUP.blank(), name: 'Gold' },
};
const open = (query = {}) =>
  showPage(UserProfileAuditorStaffPageModule, UserProfileAuditorStaffPage, {}, stored, { roles: ['staff'], query });

test('saves what was typed alone, after news of others too; whoever is gone is named and holds up nobody', async () => {
  const { page, database, element, said } = await open({ dir: 'desc' });
  expect(page.users.records?.map(({ uid }) => uid)).toEqual(['cleo', 'ben', 'anna']);
  const type = (row: number, text: string) => {
    const field = element.querySelectorAll('section')[row].querySelector<HTMLIonInputElement>('ion-input')!;
    field.value = text;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
  };
  type(0, 'Cleopatra');
  type(1, ' Benjamin ');
  void database.update(userPath('ben'), { lastPurchase: new Date(5), phone: '1' });
  await settled();
  expect(page.users.records?.[1]).toMatchObject({ firstName: ' Benjamin ', phone: '1' });
  void database.remove(userPath('cleo'));
  await page.save();
  expect(database.read(userPath('ben'))).toMatchObject({
    firstName: 'benjamin',
    stripeCustomerId: 'cus_1',
    lastPurchase: new Date(5),
    phone: '1',
  });
  expect([database.read(userPath('cleo')), page.modifiedUsers.size]).toEqual([null, 0]);
  expect(said).toEqual([expect.stringContaining('cleo@quellon.test')]);
});

test('a tap gives a group or takes it; the roles of directors are not for staff', async () => {
  const { element, database, text } = await open({ group: 'true' });
  expect(text()).not.toContain('director');
  const chip = () => [...element.querySelectorAll('section')][1].querySelector<HTMLElement>('app-membership-chips ion-chip')!;
  for (const held of [1, 0]) {
    chip().click();
    await settled();
    expect(database.readList(membershipsPath('ben'))).toHaveLength(held);
  }
});

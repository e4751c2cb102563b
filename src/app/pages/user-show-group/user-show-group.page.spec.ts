import type { SupportMessage } from '../../../records/support-message';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { settled, showPage } from '../../testing';
import { UserShowGroupPageModule } from './user-show-group.module';
import { UserShowGroupPage } from './user-show-group.page';

async function show(group: Partial<UserGroup>, user: string | null = 'anna', answers = {}) {
  const stored = { [`${USER_GROUP.path}/g`]: { ...USER_GROUP.blank(), name: 'runners', ...group } };
  const scene = await showPage(UserShowGroupPageModule, UserShowGroupPage, { gid: 'g' }, stored, { user, answers });
  const buttons = () => {
    scene.fixture.detectChanges();
    return [...scene.element.querySelectorAll('ion-card ion-button ion-icon')].map((icon) => Reflect.get(icon, 'name') as string);
  };
  return { ...scene, buttons, members: () => scene.database.readList(`users/${user}/groups`) };
}

test('whoever may add himself joins and leaves, also where the list leaves the group out', async () => {
  const { page, buttons, members, said } = await show({ allowSelfAdd: true, publiclyVisible: false, restrictedGroups: ['x'] });
  expect(buttons()).toEqual(['add-circle']);
  await page.toggleGroup(page.group!);
  await settled();
  expect(members()).toMatchObject([{ id: 'g', name: 'runners', type: 'group' }]);
  expect(buttons()).toEqual(['remove-circle']);
  await page.toggleGroup(page.group!);
  await settled();
  expect([members(), said]).toEqual([
    [],
    ['Added to group: runners', 'Are you sure you want to remove yourself from this group?', 'Removed from group: runners'],
  ]);
});

test('others ask to join; the request is a message to the staff', async () => {
  const { page, buttons, members, database } = await show({ showRequestJoin: true });
  expect(buttons()).toEqual(['send']);
  await page.toggleGroup(page.group!);
  await page.sendGroupJoinRequest(page.group!);
  const [message] = database.readList<SupportMessage>('users/anna/support');
  expect(message).toMatchObject({ uid: 'anna', staff: false, messageContent: 'Please consider adding me to "runners"' });
  expect(members()).toEqual([]);
});

test('whoever thinks better of leaving a group that staff fill stays in it', async () => {
  const { page, database, members, buttons } = await show({}, 'anna', { Remove: false });
  expect(buttons()).toEqual([]);
  await database.replace('users/anna/groups/g', { id: 'g', name: 'runners' });
  await settled();
  expect(buttons()).toEqual(['remove-circle']);
  await page.toggleGroup(page.group!);
  expect(members()).toHaveLength(1);
});

test('a visitor sees the group without buttons', async () => {
  const { buttons, text } = await show({ allowSelfAdd: true, showRequestJoin: true }, null);
  expect(text()).toContain('Runners');
  expect(buttons()).toEqual([]);
});

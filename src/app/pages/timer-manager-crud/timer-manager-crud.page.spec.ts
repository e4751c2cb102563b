import { newInterval, SEQUENCE, type Sequence } from '../../../records/sequence';
import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { USER_GROUP } from '../../../records/user-group';
import { showPage } from '../../testing';
import { TimerManagerCrudPageModule } from './timer-manager-crud.module';
import { TimerManagerCrudPage } from './timer-manager-crud.page';

const open = (tid: string, stored = {}) =>
  showPage(TimerManagerCrudPageModule, TimerManagerCrudPage, { tid }, stored, { roles: ['staff'] });

test('a new session takes its new group and the group of its completers with it, and is offered to the menus', async () => {
  const { page, database, world, said, went } = await open('add');
  const squats = newInterval('1', { name: 'squats', length: 45 });
  world.answers['TimerManagerIntervalCrudPage'] = { role: 'add', data: squats };
  await page.intervals.add();
  page.duplicateInterval(page.editor.record.intervals[0]);
  page.editor.record.intervals[1].length = 30;
  page.editor.record.name = 'Leg day';
  page.groups.newName = 'Strength';
  page.completers.newName = 'Strong people';
  await page.editor.add();

  const [group] = database.readList(SEQUENCE_GROUP.path);
  const [completers] = database.readList(USER_GROUP.path);
  const [sequence] = database.readList<Sequence>(SEQUENCE.path);
  expect(group).toMatchObject({ name: 'Strength', index: 100 });
  expect(completers).toMatchObject({ description: 'Group to manage users who complete a seqeunce. (Leg day)' });
  expect(sequence).toMatchObject({ name: 'Leg day', groupId: group.id, addToGroup: completers.id });
  expect(sequence.intervals.map(({ length }) => length)).toEqual([45, 30]);
  expect([said, went]).toEqual([['Add new timer?'], ['/timer-manager']]);
  expect(world.opened.at(-1)).toMatchObject({ page: 'StaffControlsAutoAddMenuPage' });
});

test('a copy is named so and says so; its session stays as it was stored', async () => {
  const { page, database, said } = await open('legs', { [`${SEQUENCE.path}/legs`]: { name: 'Leg day' } });
  page.editor.record.description = 'Heavy.';
  await page.editor.duplicate();
  const [copy] = database.readList<Sequence>(SEQUENCE.path, { where: [['name', '==', 'Leg day - Copy']] });
  expect([copy.description, said]).toEqual(['Heavy.', ['Duplicated: Sequence duplicated']]);
  expect(database.read(`${SEQUENCE.path}/legs`)).not.toHaveProperty('description');
});

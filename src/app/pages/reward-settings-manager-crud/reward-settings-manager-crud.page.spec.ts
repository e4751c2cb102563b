import { newLevel, REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import type { RecordGroup } from '../../../records/record-group';
import { showPage } from '../../testing';
import { RewardSettingsManagerCrudPageModule } from './reward-settings-manager-crud.module';
import { RewardSettingsManagerCrudPage } from './reward-settings-manager-crud.page';

const open = (rpid: string, answers = {}) =>
  showPage(RewardSettingsManagerCrudPageModule, RewardSettingsManagerCrudPage, { rpid }, {}, { roles: ['staff', 'developer'], answers });

test('the rules of a new programme are set up from its form, which stays and saves the same programme', async () => {
  const { page, database, world, went } = await open('add');
  page.groups.newName = 'At the bar';
  await page.setupThenOpenLink();
  const [group] = database.readList<RecordGroup>(REWARD_PROGRAM_GROUP.path);
  const [program] = database.readList<RewardProgram>(REWARD_PROGRAM.path);
  expect([program.groupId, group.name, page.editor.mode, went]).toEqual([group.id, 'At the bar', 'edit', []]);
  expect(world.opened).toMatchObject([{ inputs: { programId: program.id } }]);

  page.editor.record.name = 'Coffee card';
  await page.editor.save();
  expect(database.readList<RewardProgram>(REWARD_PROGRAM.path).map(({ name }) => name)).toEqual(['Coffee card']);
});

test('a series of levels follows those that are there', async () => {
  const data = { level: newLevel({ name: 'Level #index', upperNumber: 10 }), upperLimit: 20 };
  const { page } = await open('add', { RewardSettingsLevelCrudPage: { role: 'addSeries', data } });
  page.editor.record.levels = [newLevel({ name: 'First' })];
  await page.levels.add();
  expect(page.editor.record.levels.map(({ name }) => name)).toEqual(['First', 'Level 1', 'Level 2']);
});

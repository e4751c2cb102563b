import { newRewardRule, REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { settled, showPage } from '../../testing';
import { StaffControlsRewardQuickConfigManagerComponent } from './staff-controls-reward-quick-config-manager.component';
import { StaffControlsRewardQuickConfigManagerModule } from './staff-controls-reward-quick-config-manager.module';

const PATH = `${REWARD_PROGRAM.path}/card`;
const save = async (window: HTMLElement) => {
  window.querySelector<HTMLElement>('[icon=save]')!.click();
  await settled();
};
const old = newRewardRule({ type: 'earner', selectedAssetName: 'rope', earns: 1 });

test('whoever comes from a product is offered a rule for it; it is stored with the others when they are saved', async () => {
  const { element, database, text, said, world } = await showPage(
    StaffControlsRewardQuickConfigManagerModule,
    StaffControlsRewardQuickConfigManagerComponent,
    {},
    { [PATH]: { ...REWARD_PROGRAM.blank(), name: 'card', rewardProgramAssetConfigs: [old] } },
    {
      inputs: { programId: 'card', assetType: 'product', assetId: 'mat', assetName: 'yoga mat' },
      answers: { 'Add product reward?': 'Claimer' },
    },
  );
  expect(said).toEqual(['Add product reward?: Do you want to add a new reward earner or claimer for "product" "yoga mat"?']);
  const opened = [{ inputs: { mode: 'edit', config: { type: 'claimer', selectedAssetId: 'mat' } } }];
  await vi.waitFor(() => expect(world.opened).toMatchObject(opened));

  await database.update(PATH, { name: 'stamp card' });
  await settled();
  expect(text()).toMatch(/^Setup "stamp card" Rewards\?.*earn 1 point.*on purchasing "yoga mat" recieve 100% discount for 1 point$/);
  await save(element);
  const { rewardProgramAssetConfigs: rules, name } = database.read<RewardProgram>(PATH)!;
  expect([name, rules.map(({ selectedAssetName }) => selectedAssetName)]).toEqual(['stamp card', ['rope', 'yoga mat']]);
});

test('without a programme staff choose one, come back to the list when it is saved, and are offered a rule only once', async () => {
  const program = (name: string) => ({ [`${REWARD_PROGRAM.path}/${name}`]: { ...REWARD_PROGRAM.blank(), name } });
  const { element, text, said } = await showPage(
    StaffControlsRewardQuickConfigManagerModule,
    StaffControlsRewardQuickConfigManagerComponent,
    {},
    { ...program('card'), ...program('miles') },
    { inputs: { assetType: 'product', assetId: 'mat', assetName: 'yoga mat' }, answers: { 'Add product reward?': 'Cancel' } },
  );
  const list = /^Setup Rewards\?Select a reward program to setup 'earners' and 'claimers'\. ?card ?miles$/;
  for (const [place, name] of ['card', 'miles'].entries()) {
    expect(text()).toMatch(list);
    element.querySelectorAll<HTMLElement>('ion-item')[place].click();
    await settled();
    expect(text()).toContain(`setup on the "${name}" program`);
    await save(element);
  }
  expect(text()).toMatch(list);
  expect(said.filter((words) => words.startsWith('Add'))).toHaveLength(1);
});

import { Component, inject } from '@angular/core';

import { REWARD_PROGRAM, type RewardLevel, type RewardProgram } from '../../../records/reward-program';
import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { levelRange, levelSeries } from '../../../rules/rewards';
import { type EntryAnswer, entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** Staff add, change and delete a reward programme; most of it is for developers to set up. */
@Component({ standalone: false, templateUrl: './reward-settings-manager-crud.page.html' })
export class RewardSettingsManagerCrudPage {
  readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly rewards = inject(RewardProgramsService);

  readonly levelRange = levelRange;
  readonly indexRoutes: Option<RewardProgram['routeFromIndex']>[] = [
    { value: null, label: 'none' },
    ...(['badges', 'leaderboard', 'levels', 'slides', 'detail'] as const).map((value) => ({ value, label: value })),
  ];
  readonly groups = containers(REWARD_PROGRAM_GROUP);

  readonly editor = recordEditor(REWARD_PROGRAM, {
    canAdd: ({ name }) => !!name,
    prepare: async (program) => (program.groupId = await this.groups.store(program.groupId)),
    after: (program, id) =>
      this.groups.offerLink(program, { type: 'Reward Programs', id, name: program.name, container: program.groupId, profile: true }),
  });

  readonly levels = entryList<RewardLevel>(
    () => this.editor.record.levels,
    (level) => this.openLevel(level),
  );

  private async openLevel(level?: RewardLevel): Promise<EntryAnswer<RewardLevel> | undefined> {
    const load = () =>
      import('../reward-settings-level-crud/reward-settings-level-crud.page').then((file) => file.RewardSettingsLevelCrudPage);
    const answer = await this.overlays.openModal(load, { mode: level ? 'edit' : 'add', level });
    if (!answer) return undefined;
    const { role, data } = answer;
    if (!('upperLimit' in data)) return { role, data };
    this.levels.list.push(...levelSeries(data.level, data.upperLimit));
    return undefined;
  }

  /** The rules are stored with the programme, so a new one is stored first. */
  async setupThenOpenLink(): Promise<void> {
    const id = await this.editor.keep();
    if (id) await this.rewards.openRewardConfigManager(id);
  }
}

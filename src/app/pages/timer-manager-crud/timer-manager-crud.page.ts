import { Component, inject } from '@angular/core';

import { SEQUENCE, type Sequence, type SequenceInterval, TIMER_COLOURS } from '../../../records/sequence';
import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { NoteCollectionsService } from '../../services/noteCollections/noteCollections.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';

/** Staff add, change, copy and delete a session of timed steps. */
@Component({ standalone: false, templateUrl: './timer-manager-crud.page.html' })
export class TimerManagerCrudPage {
  readonly auth = inject(AuthService);
  readonly notes = inject(NoteCollectionsService);
  readonly rewards = inject(RewardProgramsService);
  private readonly overlays = inject(Overlays);

  readonly colours = TIMER_COLOURS;
  readonly optionalColours = [{ value: null, label: 'null' }, ...TIMER_COLOURS];
  readonly groups = containers(SEQUENCE_GROUP);
  readonly completers = joinedGroup('who complete a seqeunce.');

  readonly editor = recordEditor(SEQUENCE, {
    ask: { add: ['Add timer', 'Add new timer?'], edit: 'Edit this sequence?', delete: 'Delete this sequence?' },
    copy: { ending: ' - Copy', done: ['Duplicated', 'Sequence duplicated'] },
    prepare: (sequence) => this.prepare(sequence),
    after: (sequence, id) =>
      this.groups.offerLink(sequence, { type: 'Sequence', id, name: sequence.name, container: sequence.groupId, profile: true }),
  });

  readonly intervals = entryList<SequenceInterval>(
    () => this.editor.record.intervals,
    (interval) => this.overlays.openModal(intervalEditor, { mode: interval ? 'edit' : 'add', interval }),
  );

  private async prepare(sequence: Sequence): Promise<void> {
    sequence.groupId = await this.groups.store(sequence.groupId);
    sequence.addToGroup = await this.completers.store(sequence.addToGroup, sequence.name);
  }

  duplicateInterval(interval: SequenceInterval): void {
    this.intervals.list.push(structuredClone(interval));
  }
}

const intervalEditor = () =>
  import('../timer-manager-interval-crud/timer-manager-interval-crud.page').then((file) => file.TimerManagerIntervalCrudPage);

import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap } from 'rxjs';

import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import { readRun } from '../../../rules/completions';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Overlays } from '../../services/overlays/overlays.service';

/** One of the customer's runs, with the time of each interval. */
@Component({
  standalone: false,
  template: `
    <app-customer-page
      heading="Completion"
      icon="timer"
      back="mysequencecompletions"
      [record]="completion"
      [utilityIcon]="completion ? 'create' : null"
      utilityLabel="Edit"
      (utilityPress)="edit()"
    >
      @if (completion; as it) {
        <div class="column">
          <ion-card class="displayItem">
            <ion-item lines="none">
              <ion-label>
                <h2 class="header">{{ it.sequence.name }}</h2>
                <p class="subheader">{{ it.start | when: 'long' }}</p>
              </ion-label>
            </ion-item>
            @if (it.noteId) {
              <ion-item lines="none"
                ><ion-label>Note : {{ it.associatedNote?.title }}</ion-label></ion-item
              >
            }
            <ion-item lines="none">
              <ion-icon slot="start" class="icon" name="arrow-forward" />
              <ion-label>
                <h2 class="header">Sequence Start</h2>
                <p class="subheader">At: {{ it.start | when: 'time' }}</p>
              </ion-label>
            </ion-item>
            @for (interval of it.sequence.intervals; track $index) {
              <ion-item lines="none">
                <ion-icon
                  slot="start"
                  [class]="interval.complete ? 'icon ok' : 'icon must'"
                  [name]="interval.complete ? 'checkmark' : 'close'"
                  [attr.aria-label]="interval.complete ? 'Complete' : 'Not complete'"
                />
                <ion-label>
                  <h2 class="header">'{{ interval.name }}' Interval</h2>
                  <p class="subheader">complete at: {{ interval.completeTime ?? it.end | when: 'time' }}</p>
                </ion-label>
              </ion-item>
            }
            <ion-item lines="none">
              <ion-icon slot="start" class="icon" name="arrow-forward" />
              <ion-label>
                <h2 class="header">Sequence End</h2>
                <p class="subheader">At: {{ it.end | when: 'time' }}</p>
              </ion-label>
            </ion-item>
          </ion-card>
        </div>
      }
    </app-customer-page>
  `,
})
export class TimerCompletionsDetailPage {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  /** Undefined until it has been read. */
  completion: SequenceCompletion | null | undefined;

  constructor() {
    const [auth, database] = [inject(AuthService), inject(Database)];
    const id = inject(ActivatedRoute).snapshot.params['scid'] as string;
    const run = (uid: string) => database.live<SequenceCompletion>(`${sequenceCompletionsPath(uid)}/${id}`);
    whileShown(() =>
      auth.account.pipe(switchMap((uid) => (uid ? run(uid) : of(null)))).subscribe((found) => (this.completion = found && readRun(found))),
    );
  }

  async edit(): Promise<void> {
    const load = () => import('../timer-completion-crud/timer-completion-crud.page').then((file) => file.TimerCompletionCrudPage);
    const answer = await this.overlays.openModal(load, { mode: 'edit', completion: this.completion });
    if (answer && !(await this.nav.pop())) await this.nav.navigateBack('/mysequencecompletions');
  }
}

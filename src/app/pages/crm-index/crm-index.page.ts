import { Component, inject } from '@angular/core';

import { STAFF_TASKS, type StaffTask } from '../../../records/staff-task';
import { relative } from '../../../rules/time';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

type ListedTask = StaffTask & { path: string };

/** What staff still want to do for customers, the most urgent first. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="User Tasks" help="crm">
      <ion-button end icon="add-circle" aria-label="Choose a customer" routerLink="/controls/users" />
      @if (tasks.length) {
        <div class="column">
          <div class="panel">
            <app-long-list>
              @for (task of tasks | inSteps; track task.path) {
                <ion-item>
                  <ion-label>
                    <h2>{{ task.name }}</h2>
                    <p>{{ task.description }}</p>
                    <p>{{ task.dueTime | when: 'short' }}</p>
                  </ion-label>
                  @if (task.dueTime; as time) {
                    <ion-chip slot="end">{{ returnTimeUntil(time) }}</ion-chip>
                  }
                  <ion-button slot="end" icon="person" aria-label="Show the customer" [routerLink]="['/controls/users', uidOf(task)]" />
                  <ion-button slot="end" icon="square-outline" aria-label="Complete" (click)="complete(task)" />
                </ion-item>
              }
            </app-long-list>
          </div>
        </div>
      } @else {
        <div class="empty">
          <ion-icon name="reader-outline" />You can add "Tasks" to any app users account to remind you to followup or provide service to
          that user. You can see upcoming "Tasks" you have created here. You currently have no outstanding "User Tasks".
        </div>
      }
    </app-staff-page>
  `,
})
export class CrmIndexPage {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  tasks: ListedTask[] = [];

  constructor() {
    whileShown(() =>
      this.database
        .liveList<ListedTask>(STAFF_TASKS, {
          everywhere: true,
          where: [['complete', '==', false]],
          orderBy: ['dueTime'],
          pathIn: 'path',
        })
        .subscribe((tasks) => (this.tasks = tasks)),
    );
  }

  returnTimeUntil(time: Date): string {
    return relative(time, new Date());
  }

  /** Whose task it is: users/{uid}/staffTasks/{id}. */
  uidOf({ path }: ListedTask): string {
    return path.split('/')[1];
  }

  async complete({ path }: ListedTask): Promise<void> {
    await this.ui.report(this.database.update(path, { complete: true }));
  }
}

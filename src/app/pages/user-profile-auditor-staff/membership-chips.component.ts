import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';

import { type GroupMembership, membershipsPath } from '../../../records/user';
import { textIn } from '../../../rules/untrusted';
import { Database } from '../../services/database/database.service';
import { type GroupEntry, GroupsService } from '../../services/groups/groups.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What a customer belongs to, and what he could: a tap takes it or gives it. Read while its row is drawn. */
@Component({
  selector: 'app-membership-chips',
  standalone: false,
  host: { class: 'pushed' },
  template: `
    @if (memberships(); as held) {
      @for (group of held; track group.id) {
        <ion-chip
          role="button"
          aria-pressed="true"
          outline
          color="medium"
          [disabled]="!groups.mayChange(uid(), group.id)"
          (click)="removeFromGroup(group.id)"
          >{{ nameOf(group) }}</ion-chip
        >
      }
      @for (group of available(held); track group.id) {
        <ion-chip role="button" aria-pressed="false" outline (click)="addToGroup(group)">{{ nameOf(group) }}</ion-chip>
      }
    } @else {
      <ion-spinner name="crescent" aria-label="Loading" />
    }
  `,
  styles: `
    :host {
      padding: 4px 16px 12px;
    }
    [aria-pressed='false'] {
      border: 1px dashed var(--line);
      color: var(--quiet);
    }
  `,
})
export class MembershipChipsComponent {
  readonly groups = inject(GroupsService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  readonly uid = input.required<string>();
  readonly memberships = toSignal(
    toObservable(this.uid).pipe(switchMap((uid) => this.database.liveList<GroupMembership>(membershipsPath(uid)))),
  );

  /** Some memberships are stored by the customer himself. */
  nameOf({ name, id }: GroupMembership | GroupEntry): string {
    return (textIn(name) ?? id ?? '').toLowerCase();
  }

  available(held: GroupMembership[]): GroupEntry[] {
    return this.groups.allgroups.filter(
      ({ id }) => this.groups.mayChange(this.uid(), id) && !held.some((membership) => membership.id === id),
    );
  }

  async addToGroup(group: GroupEntry): Promise<void> {
    await this.ui.report(this.groups.addMember(this.uid(), group));
  }

  async removeFromGroup(id: string | null): Promise<void> {
    await this.ui.report(this.groups.removeMember(this.uid(), id ?? ''));
  }
}

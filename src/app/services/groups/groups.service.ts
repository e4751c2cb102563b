import { inject, Injectable } from '@angular/core';
import { Subscription } from 'rxjs';

import type { Stored } from '../../../records/stored';
import { GroupMembership, membershipsPath, ROLES } from '../../../records/user';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';

/** Anything that an audience, a discount code or a notice can name: a user group, a subscribable, a notification programme or a role. */
export interface GroupEntry extends Stored {
  name: string;
  index: number;
}

/** Every kind of group, and which of them the signed-in user belongs to. */
@Injectable({ providedIn: 'root' })
export class GroupsService {
  private readonly database = inject(Database);
  private reads = new Subscription();

  groups: GroupEntry[] = [];
  subscribables: GroupEntry[] = [];
  notificationtopics: GroupEntry[] = [];
  readonly reserveddefaults: readonly GroupEntry[] = ROLES.map((role, index) => ({ id: role, name: role, index: Math.min(index, 1) }));
  allgroups: GroupEntry[] = [];
  mygroups: GroupMembership[] = [];

  constructor() {
    inject(SignInService).account.subscribe((account) => {
      this.reads.unsubscribe();
      this.reads = new Subscription();
      this.mygroups = [];
      if (account) this.follow(account.uid);
    });
  }

  returnGroup(id: string | null): GroupEntry | undefined {
    return this.allgroups.find((group) => group.id === id);
  }

  checkIfUserIsInGroup(groupId: string): boolean {
    return groupId === 'all' || this.mygroups.some(({ id }) => id === groupId);
  }

  /** Compares exactly; callers hand over the name as it will be stored. */
  checkIfGroupNameIsUsed(name: string | null): { available: boolean; error: string | null } {
    const used = (groups: readonly GroupEntry[]) => groups.some((group) => group.name === name);
    const taken = (by: string) => ({ available: false, error: `name unavailable: ${by}` });
    if (used(this.subscribables)) return taken(`a group named '${name}' already exists in your subscribables`);
    if (used(this.groups)) return taken(`a group named '${name}' already exists in your custom user groups`);
    if (used(this.notificationtopics)) return taken(`a group named '${name}' already exists in your custom notification groups`);
    if (used(this.reserveddefaults)) return taken(`the name '${name}' is a reserved group name.`);
    return name ? { available: true, error: null } : { available: false, error: 'group name cannot be empty.' };
  }

  consolidateAllGroups(): void {
    this.allgroups = [...this.subscribables, ...this.groups, ...this.notificationtopics, ...this.reserveddefaults];
  }

  /** The lists open with the first answer about the memberships, once for each sign-in. */
  private follow(uid: string): void {
    let open = false;
    this.reads.add(
      this.database.liveList<GroupMembership>(membershipsPath(uid)).subscribe((memberships) => {
        this.mygroups = memberships;
        if (!open) this.followLists();
        open = true;
      }),
    );
  }

  private followLists(): void {
    const list = <T extends Stored>(path: string, set: (found: T[]) => void) =>
      this.reads.add(
        this.database.liveList<T>(path).subscribe((found) => {
          set(found);
          this.consolidateAllGroups();
        }),
      );
    list<GroupEntry>('groups/groups/groups', (found) => (this.groups = found));
    list<GroupEntry>('notificationSettings/notificationSettings/notificationTopics', (found) => (this.notificationtopics = found));
    list<Stored & { title: string; index: number }>(
      'subscribables/subscribables/subscribables',
      (found) => (this.subscribables = found.map(({ id, title, index }) => ({ id, name: title, index }))),
    );
  }
}

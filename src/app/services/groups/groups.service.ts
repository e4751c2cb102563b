import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Subscription } from 'rxjs';

import { NOTIFICATION_PROGRAM } from '../../../records/notification-program';
import type { Stored } from '../../../records/stored';
import { SUBSCRIBABLE } from '../../../records/subscribable';
import { GroupMembership, givesPower, membershipsPath, roleMembership, ROLES, TEAM } from '../../../records/user';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';

/** Anything that an audience, a discount code or a notice can name: a user group, a subscribable, a notification programme or a role. */
export interface GroupEntry extends Stored {
  name: string | null;
  index: number;
}

/** Every kind of group, and which of them the signed-in user belongs to. */
@Injectable({ providedIn: 'root' })
export class GroupsService {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private reads = new Subscription();

  groups: UserGroup[] = [];
  subscribables: GroupEntry[] = [];
  notificationtopics: GroupEntry[] = [];
  readonly reserveddefaults: readonly GroupEntry[] = ROLES.map((role, index) => ({ id: role, name: role, index: Math.min(index, 1) }));
  allgroups: GroupEntry[] = [];
  mygroups: GroupMembership[] = [];
  private uid: string | null = null;

  constructor() {
    this.signIn.account.subscribe((account) => {
      this.uid = account?.uid ?? null;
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

  /**
   * The one way into a group: its record, as it stands, becomes the user's membership. An id that no group has changes nothing. What gives
   * power over others is handed out by staff alone; the access rules refuse it too.
   */
  async addMember(uid: string, group: string | GroupEntry, type?: GroupMembership['type']): Promise<void> {
    const entry = typeof group === 'string' ? this.returnGroup(group) : group;
    if (!entry?.id) return;
    if (givesPower(entry.id) && !TEAM.some((role) => this.checkIfUserIsInGroup(role))) throw new Error('Only staff can give this role.');
    const given = [type ? { ...entry, type } : entry];
    if (entry.id === 'director') given.push(roleMembership('staff')); // some doors ask for it alone
    await this.database.commit(given.map((record) => ({ act: 'replace', path: `${membershipsPath(uid)}/${record.id}`, record })));
  }

  /** For who fills a form or presses a button: that may be before the lists have arrived. Visitors join nothing. */
  async join(groupId: string | null): Promise<void> {
    const account = groupId ? await firstValueFrom(this.signIn.account) : null;
    const group = account && (await this.database.read<UserGroup>(`${USER_GROUP.path}/${groupId}`));
    if (group) await this.addMember(account.uid, group);
  }

  /** Whether the signed-in member of staff may give somebody this group, or take it. The access rules hold the same. */
  mayChange(uid: string, groupId: string | null): boolean {
    const forDirectors: (string | null)[] = uid === this.uid ? [...ROLES] : ['director', 'developer'];
    return this.checkIfUserIsInGroup('director') || !forDirectors.includes(groupId);
  }

  removeMember(uid: string, groupId: string): Promise<void> {
    return this.database.remove(`${membershipsPath(uid)}/${groupId}`);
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
        for (const { name, type } of memberships) console.debug(`in group: ${name} - ${type}`);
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
    list<UserGroup>(USER_GROUP.path, (found) => (this.groups = found));
    list<GroupEntry>(NOTIFICATION_PROGRAM.path, (found) => (this.notificationtopics = found));
    list<Stored & { title: string; index: number }>(
      SUBSCRIBABLE.path,
      (found) => (this.subscribables = found.map(({ id, title, index }) => ({ id, name: title, index }))),
    );
  }
}

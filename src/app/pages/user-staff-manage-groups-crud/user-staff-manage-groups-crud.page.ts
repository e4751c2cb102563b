import { Component, inject } from '@angular/core';

import { GROUP_COLLECTION } from '../../../records/group-collection';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { containers } from '../../components/record-editor/containers';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';

/** Staff add, change and delete a user group, and go on to decide what its members see. */
@Component({ standalone: false, templateUrl: './user-staff-manage-groups-crud.page.html' })
export class UserStaffManageGroupsCrudPage {
  private readonly auth = inject(AuthService);
  private readonly groups = inject(GroupsService);
  readonly collections = containers(GROUP_COLLECTION, { index: 100 });
  readonly editor = recordEditor(USER_GROUP, {
    canAdd: () => !this.nameError,
    prepare: async (group, act) => {
      if (act !== 'add') return;
      group.name = (group.name ?? '').toLowerCase();
      group.collection = await this.collections.store(group.collection);
    },
    after: (group, id, act) => act === 'add' && this.offerLink(group, id),
  });

  /** Why the name can't be used. A stored group may keep a name that others have, such as its own. */
  get nameError(): string | null {
    const name = this.editor.record.name ?? '';
    return this.editor.mode === 'add' || !name ? this.groups.checkIfGroupNameIsUsed(name.toLowerCase()).error : null;
  }

  openConfigurer(): void {
    const { id } = this.editor.record;
    if (id) void this.auth.openUserGroupConfigurer(id, true);
  }

  private async offerLink(group: UserGroup, id: string): Promise<void> {
    const { name, collection: container, publiclyVisible } = group;
    if (publiclyVisible) await this.collections.offerLink(group, { type: 'User Groups', id, name, container, profile: true });
  }
}

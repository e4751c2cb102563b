import { inject } from '@angular/core';

import { USER_GROUP } from '../../../records/user-group';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

/** The user group that customers join by what they do with a record: an existing one, or one by its typed name, which is stored before it. */
export class JoinedGroup {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly groups = inject(GroupsService);
  private readonly ui = inject(UiFeedbackService);
  newName = '';
  private created: string | null = null;

  /** `members` ends the sentence "Group to manage users …". */
  constructor(private readonly members: string) {
    guardDraft(() => !!this.newName);
  }

  get list() {
    return this.groups.groups;
  }

  /** The id of the new group, once it is stored, or the chosen one. A refusal is said, and the record goes on without. */
  async store<Chosen>(chosen: Chosen, recordName: string | null): Promise<string | Chosen> {
    if (!this.newName) return chosen;
    const description = `Group to manage users ${this.members} (${recordName ?? ''})`;
    const adding = this.database.add(USER_GROUP.path, { ...USER_GROUP.blank(), name: this.newName, description });
    if (!(await this.ui.report(adding))) return chosen;
    this.newName = ''; // a refused record is saved a second time, its group is not
    return (this.created = await adding);
  }

  /** Staff decide what the members see: of the group that was created with the record, or of one that they ask for. */
  async configure(asked?: string): Promise<void> {
    const group = asked ?? this.created;
    if (group) await this.auth.openUserGroupConfigurer(group, !!asked);
  }
}

export const joinedGroup = (members: string): JoinedGroup => new JoinedGroup(members);

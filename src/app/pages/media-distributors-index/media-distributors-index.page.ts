import { Component, inject } from '@angular/core';

import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';

/** One list of distributors for each audience that the viewer belongs to. */
@Component({ standalone: false, templateUrl: './media-distributors-index.page.html' })
export class MediaDistributorsIndexPage {
  private readonly auth = inject(AuthService);
  private readonly groups = inject(GroupsService);

  get audiences(): { title: string; route: string }[] {
    return [
      { title: 'All Users', route: '/media/all/all' },
      { title: 'Only Me', route: `/media/uid/${this.auth.uid}` },
      ...this.groups.mygroups
        .filter(({ type }) => type !== 'notifications')
        .map(({ id, name }) => ({ title: `${name} Group`, route: `/media/group/${id}` })),
    ];
  }
}

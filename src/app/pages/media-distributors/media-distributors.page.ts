import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { of, switchMap } from 'rxjs';

import { MEDIA_DISTRIBUTOR, type MediaDistributor } from '../../../records/media-distributor';
import type { Query } from '../../../records/stored';
import { mediaIcon } from '../../../rules/media';
import { isAddressedTo } from '../../../rules/media-distributor';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { GroupsService } from '../../services/groups/groups.service';

/** The distributors of one audience, which must be one of the viewer's own. */
@Component({ standalone: false, templateUrl: './media-distributors.page.html' })
export class MediaDistributorsPage {
  private readonly groups = inject(GroupsService);
  private uid: string | null = null;
  /** What the query found; null until its first answer. */
  private found: MediaDistributor[] | null = null;
  readonly returnIconForType = mediaIcon;

  constructor() {
    const database = inject(Database);
    const { account } = inject(SignInService);
    const { mode, id } = inject(ActivatedRoute).snapshot.params as { mode: string; id: string };
    const fields: Record<string, Query['where']> = { all: [], uid: [['uid', '==', id]], group: [['userGroup', '==', id]] };
    whileShown(() =>
      account
        .pipe(
          switchMap((viewer) => {
            this.uid = viewer?.uid ?? null;
            // Memberships arrive later than the sign-in, so they are asked when the list is drawn.
            const mine = isAddressedTo({ type: mode, uid: id, userGroup: id }, { uid: this.uid, groups: [id] });
            const where: Query['where'] = [['type', '==', mode], ...(fields[mode] ?? [])];
            return mine ? database.liveList<MediaDistributor>(MEDIA_DISTRIBUTOR.path, { where }) : of([]);
          }),
        )
        .subscribe((found) => (this.found = found)),
    );
  }

  get distributors(): MediaDistributor[] | null {
    const groups = this.groups.mygroups.map(({ id }) => id);
    return this.found && this.found.filter((distributor) => isAddressedTo(distributor, { uid: this.uid, groups }));
  }
}

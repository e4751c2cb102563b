import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { type DistributedMedia, MEDIA_DISTRIBUTOR, type MediaDistributor } from '../../../records/media-distributor';
import { mediaIcon } from '../../../rules/media';
import { isAddressedTo } from '../../../rules/media-distributor';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { Pickers } from '../../services/overlays/pickers.service';

@Component({ standalone: false, templateUrl: './media-distributor.page.html' })
export class MediaDistributorPage {
  private readonly auth = inject(AuthService);
  private readonly groups = inject(GroupsService);
  private readonly pickers = inject(Pickers);
  private found: MediaDistributor | null | undefined;
  readonly returnIconForType = mediaIcon;

  constructor() {
    const database = inject(Database);
    const { id } = inject(ActivatedRoute).snapshot.params;
    whileShown(() => database.live<MediaDistributor>(`${MEDIA_DISTRIBUTOR.path}/${id}`).subscribe((found) => (this.found = found)));
  }

  /** Undefined until it has been read, null for whoever it is not meant for. */
  get distributor(): MediaDistributor | null | undefined {
    const viewer = { uid: this.auth.uid, groups: this.groups.mygroups.map(({ id }) => id) };
    return this.found && !isAddressedTo(this.found, viewer) ? null : this.found;
  }

  open({ media, downloadable }: DistributedMedia): void {
    void this.pickers.preview(media, { downloadable });
  }
}

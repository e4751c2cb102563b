import { Component } from '@angular/core';

import { MEDIA_DISTRIBUTOR } from '../../../records/media-distributor';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: '<app-record-list title="Distributors" back="mediaUploader" [list]="list" />',
})
export class MediaDistributionManagerPage {
  readonly list = recordList(MEDIA_DISTRIBUTOR);
}

import { Component } from '@angular/core';

import { environment } from '../../../environments/environment';
import { modalResult } from '../../services/overlays/modal-result';

/** What staff need at hand, whatever they are working on. */
@Component({ standalone: false, templateUrl: './staff-controls-helper.page.html' })
export class StaffControlsHelperPage {
  readonly result = modalResult();
  readonly version = environment.version;
}

import { Component, inject } from '@angular/core';

import { closedAllDay } from '../../../rules/opening-state';
import { OpencloseService } from '../../services/openclose/openclose.service';

@Component({ standalone: false, templateUrl: './details-hours.page.html' })
export class DetailsHoursPage {
  readonly hours = inject(OpencloseService);
  readonly closedAllDay = closedAllDay;
}

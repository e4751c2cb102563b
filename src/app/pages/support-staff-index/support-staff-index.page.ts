import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap } from 'rxjs';

import { SUPPORT_REQUESTS, type SupportRequest } from '../../../records/support-request';
import { personName } from '../../../rules/person';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { SupportService } from '../../services/support/support.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The customers of a location who wait for an answer. */
@Component({ standalone: false, templateUrl: './support-staff-index.page.html', styles: '.unread p { color: inherit; font-weight: 600; }' })
export class SupportStaffIndexPage {
  private readonly counters = inject(StaffDisplayService);
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly support = inject(SupportService);
  private readonly ui = inject(UiFeedbackService);
  readonly name = personName;
  /** Null until the first answer. */
  requests: SupportRequest[] | null = null;

  constructor() {
    const { location } = inject(AuthService);
    const at = (place: string) => this.database.liveList<SupportRequest>(SUPPORT_REQUESTS, { where: [['activeLocation', '==', place]] });
    whileShown(() => {
      let counted = false;
      return location
        .pipe(
          switchMap((place) => {
            counted = !place;
            return place ? at(place) : of([]);
          }),
        )
        .subscribe((found) => {
          this.requests = found;
          if (!counted) void logged(this.counters.write({ newCustomerSupportMessages: found.length }));
          counted = true;
        });
    });
  }

  openThread(request: SupportRequest): void {
    this.support.subjectOsSupportRequest = request;
    void this.nav.navigateForward('/supportStaffResponder');
  }

  async osSupportReqDone({ id }: SupportRequest): Promise<void> {
    if (!(await this.ui.confirm('Done', 'Is this support request fully resolved?', 'Yes', 'No'))) return;
    const waiting = this.counters.staffDisplay?.newCustomerSupportMessages;
    if (!(await this.ui.report(this.database.remove(`${SUPPORT_REQUESTS}/${id}`))) || waiting === undefined) return;
    void logged(this.counters.write({ newCustomerSupportMessages: Math.max(0, waiting - 1) }));
  }
}

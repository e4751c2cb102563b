import { Component, inject } from '@angular/core';

import { personName } from '../../../rules/person';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** One bill of a subscription, as it stood on the desk. */
@Component({
  standalone: false,
  template: `
    @let payment = detail.selectedSubscriptionPayment;
    <app-staff-page title="Detail Payment" back="subscriptions/subscription-payment-manager" [missing]="!payment">
      @if (payment) {
        @let subscription = payment.subscription;
        @let subscribable = payment.subscribable;
        <div class="column">
          <div class="panel">
            @for (
              line of [
                ['Id :', payment.id],
                ['Email :', subscription.email | capitals],
                ['Name :', name(subscription) | capitals],
                ['Subscribable :', subscribable?.title | capitals],
                ['Price :', subscribable?.amount + ' / ' + (subscribable?.interval | capitals)],
                ['Paid :', payment.invoice.data.object.amount_paid / 100],
                ['Date :', payment.date | when: 'full'],
                ['Status :', payment.status | capitals],
              ];
              track line[0]
            ) {
              <ion-item>
                <ion-label
                  ><p>{{ line[0] }}</p>
                  {{ line[1] }}</ion-label
                >
              </ion-item>
            }
          </div>
          <ion-button expand="block" [routerLink]="['/controls/users', subscription.uid]">
            <ion-icon slot="start" name="person" />To User
          </ion-button>
        </div>
      }
    </app-staff-page>
  `,
})
export class StaffDetailSubscriptionPaymentPage {
  readonly detail = inject(UserDetailService);
  readonly name = personName;
}

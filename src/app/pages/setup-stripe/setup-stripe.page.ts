import { Component, inject } from '@angular/core';

import { arePaymentKeys } from '../../../records/payment';
import { PAYMENT_HOOKS, type PaymentHook, PROVIDER_WEBHOOKS, type ProviderWebhook } from '../../../records/subscription-payment';
import type { Stored } from '../../../records/stored';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { PaymentService } from '../../services/payment/payment.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

const ADDED =
  'Thanks for adding stripe to your app. You can now begin taking payments immediately. becuase your stripe keys are so sensitive their will no longer be accessible from within the app. Please control support hould you have any issues.';

/** Connects the business with its card provider: the keys once, then what the provider tells of subscriptions. */
@Component({ standalone: false, templateUrl: './setup-stripe.page.html' })
export class SetupStripePage {
  readonly payment = inject(PaymentService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  readonly webhooksAvailable = PAYMENT_HOOKS;
  publishableKey: string | null = null;
  secretKey: string | null | undefined = null;
  /** What is registered; null until that is known. */
  activeHooks: string[] | null = null;

  constructor() {
    guardDraft(() => !!(this.publishableKey || this.secretKey));
    // The document has an id of its own; its field names the hook.
    whileShown(() =>
      this.database
        .liveList<ProviderWebhook & Stored>(PROVIDER_WEBHOOKS, { idIn: 'document' })
        .subscribe((hooks) => (this.activeHooks = hooks.map(({ id }) => id))),
    );
  }

  submitable(): boolean {
    return arePaymentKeys(this.publishableKey, this.secretKey);
  }

  async submit(): Promise<void> {
    const storing = this.payment.storeKeys(this.publishableKey ?? '', this.secretKey ?? '');
    if (await this.ui.report(this.ui.busy(storing), ['Stripe Added', ADDED, 'Keys Added'])) this.publishableKey = this.secretKey = null;
  }

  checkIfHookEngaged(id: string): boolean {
    return !!this.activeHooks?.includes(id);
  }

  /** The provider would tell of everything twice if it were asked twice. */
  async enableWebhook(hook: PaymentHook): Promise<void> {
    const register = async () => {
      if (this.checkIfHookEngaged(hook.id)) return;
      const { secret } = await this.payment.addWebhook(hook.url, hook.enabledEvents);
      await this.database.replace(`${PROVIDER_WEBHOOKS}/${this.database.newId()}`, { ...hook, secret });
    };
    await this.once(async () => {
      try {
        await this.ui.busy(register());
      } catch (error) {
        console.error(error);
        await this.ui.presentToast('Error occurred. Try again or contact support.', 4000);
      }
    });
  }
}

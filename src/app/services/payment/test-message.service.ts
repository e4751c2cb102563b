import { inject, Injectable } from '@angular/core';

import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { failureText } from './failure-text';
import { PaymentService } from './payment.service';

/** Has the server send a message to whoever asks, by the settings as they are stored, and shows its answer. */
@Injectable({ providedIn: 'root' })
export class TestMessage {
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);

  async send(channel: 'email' | 'text', templateId: string | null = null): Promise<void> {
    try {
      const answer = await this.ui.busy(this.payment.testNotification(channel, templateId));
      await this.ui.presentAlert('Test Successful', 'Response', JSON.stringify(answer));
    } catch (error) {
      await this.ui.presentAlert('Test Error', 'response', failureText(error));
    }
  }
}

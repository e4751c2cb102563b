import { HttpBackend, HttpClient } from '@angular/common/http';
import { Component, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import { type BookingPlaceholderRequest, PLACEHOLDER_ENDPOINT, WEBHOOK, type WebhookEventType } from '../../../records/webhook';
import { sampleEvent } from '../../../rules/webhook-samples';
import { recordEditor } from '../../components/record-editor/record-editor';
import { BookablesService } from '../../services/bookables/bookables.service';
import { failureText } from '../../services/payment/failure-text';
import { PaymentService } from '../../services/payment/payment.service';
import { type Option, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const event = (value: WebhookEventType, label: string = value): Option<WebhookEventType> => ({ value, label });
const EVENTS = [
  event('user', 'user_created'),
  event('booking_confirmed'),
  event('booking_cancelled'),
  event('order_received'),
  event('support'),
  event('feedback'),
  event('form_received'),
];

/** A connection with another system: what it is told, or what it may tell. */
@Component({ standalone: false, templateUrl: './staff-webhooks-crud.page.html' })
export class StaffWebhooksCrudPage {
  private readonly bookables = inject(BookablesService);
  private readonly ui = inject(UiFeedbackService);
  /** Without the interceptors: no sign-in of this app goes to another system. */
  private readonly http = new HttpClient(inject(HttpBackend));
  readonly address = inject(PaymentService).api + PLACEHOLDER_ENDPOINT;
  readonly editor = recordEditor(WEBHOOK, { title: 'Webhooks', ask: { add: ['Add', 'Add webhook'] } });
  readonly events = EVENTS;
  readonly points = ['booking_placeholder'] as const;
  /** Only for the request that is shown. */
  webhookBookableId: string | null = null;

  /** What another system has to send. */
  get request(): string {
    const fields: BookingPlaceholderRequest = {
      event_id: 'ADD_EVENT_ID_HERE',
      mode: 'ADD_EDIT_DELETE',
      password: this.editor.record.password || 'password',
      event_title: 'ADD_EVENT_TITLE_HERE',
      bookable_id: this.webhookBookableId ?? 'PRESS_[+]_TO_SELECT',
      start_time: 'ADD_START_TIME',
      end_time: 'ADD_END_TIME',
    };
    const written = Object.entries(fields).map(([name, value]) => `${JSON.stringify(name)}: ${JSON.stringify(value)}`);
    return `{${written.join(', ')} }`;
  }

  async selectBookable(): Promise<void> {
    const options = this.bookables.bookables.map(({ id, name }) => ({ value: id, label: name ?? '' }));
    this.webhookBookableId = (await this.ui.choose('Select Bookable', options, null, 'Select')) ?? this.webhookBookableId;
  }

  /** Posts a made-up event, by what stands in the form. */
  async sendTest(): Promise<void> {
    const { asset, url, password } = this.editor.record;
    const body = sampleEvent(asset, password, new Date());
    if (!body || !url) return;
    try {
      const answer = JSON.stringify(await this.ui.busy(firstValueFrom(this.http.post(url, body))));
      console.log(this.withoutPassword(answer));
      await this.ui.presentAlert('Test Complete', null, answer);
    } catch (error) {
      const failure = failureText(error);
      console.error(this.withoutPassword(failure));
      await this.ui.presentAlert('Test Error', null, failure);
    }
  }

  /** A receiver may send back what it was sent, and the log of this run can be sent to others. */
  private withoutPassword(text: string): string {
    const { password } = this.editor.record;
    return password ? text.replaceAll(JSON.stringify(password).slice(1, -1), '...') : text;
  }
}

import { Component, inject } from '@angular/core';

import { TEXT_SETTINGS, type TextSettings } from '../../../records/channels';
import { completed, type SettingsKind } from '../../../records/kind';
import { dialled } from '../../../rules/person';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { AuthService } from '../../services/auth/auth.service';
import { TestMessage } from '../../services/payment/test-message.service';

const FORM: SettingsKind<Omit<TextSettings, 'id'>> = { path: TEXT_SETTINGS, blank: () => ({ accountSid: null, fromNumber: null }) };

/** How the business's text messages go out. */
@Component({
  standalone: false,
  template: `
    @let it = settings.record;
    <app-staff-page title="Setup Twilio" back="controls/integrations" help="integrations" [loading]="!settings.ready">
      <div class="column">
        <app-section title="Twilio">
          <app-text-row label="Account Sid" placeholder="ACxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxx" [(value)]="it.accountSid" />
          <app-secret-row label="Account Auth Token" placeholder="Account Auth Token" [stored]="tokenStored" [(value)]="it.authToken" />
          <app-text-row label="Sender No." type="tel" placeholder="+61491570156" [(value)]="it.fromNumber" />
          <ion-item>
            <ion-label>
              Press to send a test text message to; "{{ phone }}". (This number can be changed on your profile page). You will then see a
              'response' message with a success or failure tag along with a reason you can use for troubleshooting if an error occurs.
            </ion-label>
            <ion-button slot="end" icon="send" aria-label="Send test" (click)="test()" />
          </ion-item>
        </app-section>
        <ion-button expand="block" (click)="save()"><ion-icon slot="start" name="save" />Set Twilio Configs</ion-button>
      </div>
    </app-staff-page>
  `,
})
export class SetupTwilioPage {
  private readonly auth = inject(AuthService);
  private readonly messages = inject(TestMessage);
  tokenStored = false;
  readonly settings = settingsEditor(FORM, ({ authToken, ...found }) => {
    this.tokenStored = !!authToken;
    return completed(FORM.blank(), found);
  });

  get phone(): string {
    const { phone } = this.auth.userObject ?? {};
    return phone ? dialled(phone) : 'not provided';
  }

  async save(): Promise<void> {
    await this.settings.save(['Saved', 'Saved twilio configuration']);
  }

  test(): Promise<void> {
    return this.messages.send('text');
  }
}

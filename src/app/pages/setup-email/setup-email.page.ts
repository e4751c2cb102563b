import { Component, inject } from '@angular/core';

import { MAIL_SETTINGS, type MailSettings } from '../../../records/channels';
import { completed, type SettingsKind } from '../../../records/kind';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { AuthService } from '../../services/auth/auth.service';
import { TestMessage } from '../../services/payment/test-message.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

type Template = NonNullable<MailSettings['templates']>[number];
type MailForm = Omit<MailSettings, 'id' | 'apiKey' | 'templates'> & { templates: Template[]; apiKey?: string | null };

const FORM: SettingsKind<MailForm> = {
  path: MAIL_SETTINGS,
  blank: () => ({ senderEmail: null, senderName: null, subjectPrefix: null, templates: [] }),
};
const blankTemplate = () => ({ name: null as string | null, templateId: null as string | null });

/** How the business's e-mails go out. */
@Component({ standalone: false, templateUrl: './setup-email.page.html' })
export class SetupEmailPage {
  readonly auth = inject(AuthService);
  private readonly messages = inject(TestMessage);
  private readonly ui = inject(UiFeedbackService);
  keyStored = false;
  readonly settings = settingsEditor(FORM, ({ apiKey, ...found }) => {
    this.keyStored = !!apiKey;
    return completed(FORM.blank(), found);
  });
  newTemplate = blankTemplate();

  async submit(): Promise<void> {
    const message = 'Thanks for adding an email sender to your app. Please control support should you have any issues.';
    await this.settings.save(['Sender Added', message]);
  }

  addTemplate(): void {
    const { record } = this.settings;
    record.templates = [...record.templates, this.newTemplate as Template];
    this.newTemplate = blankTemplate();
  }

  removeTemplate(template: Template): void {
    const { record } = this.settings;
    record.templates = record.templates.filter((other) => other !== template);
  }

  async templateClickHandler(template: Template): Promise<void> {
    const { name, templateId } = template;
    const act = await this.ui.ask(`Template ${name ?? ''}`, null, ['Cancel', 'Delete', 'Test'], `Id: ${templateId ?? ''}`);
    if (act === 'Delete') this.removeTemplate(template);
    if (act === 'Test') await this.testTemplate(templateId);
  }

  test(): Promise<void> {
    return this.messages.send('email');
  }

  testTemplate(id: string): Promise<void> {
    return this.messages.send('email', id);
  }
}

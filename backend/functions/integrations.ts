import { MAIL_SETTINGS, type MailSettings, TEXT_SETTINGS, type TextSettings } from '../../src/records/channels';
import { userPath, type UserRecord } from '../../src/records/user';
import { dialled } from '../../src/rules/person';
import type { Context, Message, Records } from '../context';
import { HttpError } from '../http';
import { PREFIX, text, type Answers } from './route';

const LOCAL = /^(127\.0\.0\.1|localhost|.+\.localhost)$/;

/** The path of one of these functions, if the address is one of ours: events with customers' data go nowhere else. */
function ownPath(address: string, context: Context): string {
  const url = URL.canParse(address) ? new URL(address) : null;
  const here = new URL(context.address);
  if (!url || !LOCAL.test(url.hostname) || url.port !== here.port || !url.pathname.startsWith(`${PREFIX}/webhook/`))
    throw new HttpError(400, 'Events can only be sent to the functions of this app.');
  return url.pathname;
}

export const integrationCalls: Answers<'addWebhook' | 'testNotification'> = {
  async addWebhook({ body }, context) {
    const events = body['enabled_events'];
    if (!Array.isArray(events) || !events.length || !events.every((event) => typeof event === 'string'))
      throw new HttpError(400, '"enabled_events" is no list of events.');
    return { secret: await context.payments.addEndpoint(context.address + ownPath(text(body, 'url'), context), events) };
  },

  /** Sent by the stored settings to whoever asks. The answer is shown as it is, so it names no key. */
  testNotification({ uid, body }, { own, outbox }) {
    const user = own.read<UserRecord>(userPath(uid));
    if (!user) throw new HttpError(404, 'Your account is not ready yet.');
    const kind = body['type'];
    if (kind !== 'text' && kind !== 'email') throw new HttpError(400, '"type" must be "email" or "text".');
    const message = kind === 'text' ? testText(own, user) : testMail(own, user, body['templateId']);
    outbox.send(message);
    return { sent: true, to: message.to };
  },
};

function testText(own: Records, { phone }: UserRecord): Omit<Message, 'at'> {
  const settings = own.read<TextSettings>(TEXT_SETTINGS);
  if (!settings?.accountSid) throw new HttpError(400, 'No account for text messages is set up yet.');
  if (!phone) throw new HttpError(400, 'Your profile has no phone number.');
  return { kind: 'text', to: dialled(phone), subject: 'Test', body: `This is a test from ${settings.fromNumber ?? 'your app'}.` };
}

function testMail(own: Records, { email }: UserRecord, templateId: unknown): Omit<Message, 'at'> {
  const settings = own.read<MailSettings>(MAIL_SETTINGS);
  if (!settings?.senderEmail) throw new HttpError(400, 'No sender for e-mails is set up yet.');
  const template = settings.templates?.find((one) => one.templateId === templateId);
  if (templateId != null && !template) throw new HttpError(404, 'There is no such template. Save the settings first.');
  return {
    kind: 'mail',
    to: email,
    subject: [settings.subjectPrefix, template ? `Test of "${template.name}"` : 'Test'].filter(Boolean).join(' '),
    body: `This is a test from ${settings.senderName ?? settings.senderEmail}.`,
  };
}

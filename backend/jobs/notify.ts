import { environment } from '../../src/environments/environment';
import { type Channels, MAIL_SETTINGS, type MailSettings, TEXT_SETTINGS, type TextSettings } from '../../src/records/channels';
import { noticesPath, type Notice } from '../../src/records/notice';
import { userPath, type UserRecord } from '../../src/records/user';
import { brief } from '../../src/rules/glance';
import { dialled } from '../../src/rules/person';
import { capitalized } from '../../src/rules/text';
import { textIn } from '../../src/rules/untrusted';
import type { Context, RecordBatch } from '../context';

export type Push = Pick<Notice, 'title' | 'body' | 'route'>;

/** Customers store some of this themselves, and may have put anything there, of any length. */
const readable = ({ title, body, route }: Push): Push => ({
  title: brief(textIn(title) ?? '', 200),
  body: brief(textIn(body) ?? '', 5000),
  route: textIn(route)?.slice(0, 2000) ?? null,
});

function recipient({ own }: Context, uid: string) {
  const user = own.read<UserRecord>(userPath(uid));
  const [email, phone, firstName] = [user?.email, user?.phone, user?.firstName].map((text) => brief(textIn(text) ?? '', 300));
  return user && { email, phone, firstName };
}

/** A push message to every device of one user: into the open app through its live read of notices, and into the outbox. */
export const notify = (context: Context, uid: string, message: Push): Promise<void> =>
  context.own.batch((batch) => addNotice(batch, context, uid, message));

/** The same as part of other writes. */
export function addNotice(batch: RecordBatch, context: Context, uid: string, given: Push): void {
  const { own, clock, outbox } = context;
  const [user, message] = [recipient(context, uid), readable(given)];
  if (!user) return;
  const id = own.newId();
  batch.replace(`${noticesPath(uid)}/${id}`, { ...message, id, sentAt: clock.now(), seen: false });
  outbox.send({ kind: 'push', to: user.email, subject: message.title, body: withLink(context, message, '\n') }, batch);
}

/**
 * A message to one user in each of the chosen ways that the business has set up and he can be reached by. Where it goes is read from his own
 * record, never from the one that asked for it.
 */
export function addMessage(batch: RecordBatch, context: Context, uid: string, given: Push, { push, email, sms }: Channels): void {
  const { own, outbox } = context;
  const [user, message] = [recipient(context, uid), readable(given)];
  if (!user) return;
  if (push) addNotice(batch, context, uid, message);
  const mail = email ? own.read<MailSettings>(MAIL_SETTINGS) : null;
  if (mail?.apiKey && user.email) {
    const greeting = user.firstName ? `Hello ${capitalized(user.firstName)},` : 'Hello,';
    const body = [greeting, withLink(context, message, '\n\n'), mail.senderName || environment.appName].join('\n\n');
    outbox.send({ kind: 'mail', to: user.email, subject: [mail.subjectPrefix, message.title].filter(Boolean).join(' '), body }, batch);
  }
  const text = sms ? own.read<TextSettings>(TEXT_SETTINGS) : null;
  if (text?.accountSid && user.phone)
    outbox.send({ kind: 'text', to: dialled(user.phone), subject: message.title, body: withLink(context, message, ' ') }, batch);
}

/** Links to the web stay as they are; the app's own pages stand behind a "#". */
function withLink({ address }: Context, { body, route }: Push, gap: string): string {
  if (!route) return body;
  return [body, /^https?:/.test(route) ? route : address + route.replace(/^\/?/, '/#/')].filter(Boolean).join(gap);
}

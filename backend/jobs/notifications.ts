import { completed } from '../../src/records/kind';
import { NOTIFICATION, type NotificationItem } from '../../src/records/notification';
import {
  type Channels,
  MAIL_SETTINGS,
  type MailSettings,
  READY_CHANNELS,
  type ReadyChannels,
  TEXT_SETTINGS,
  type TextSettings,
} from '../../src/records/channels';
import type { Context, RecordBatch } from '../context';
import { usersIn } from '../segments';
import { settleDue } from './due';
import type { Job } from './job';
import { isDone, markDone } from './marks';
import { addMessage, type Push } from './notify';

const SENT = 'sent';

/** What staff write to many goes out once, at its time, and never again whatever is changed later. */
export const sendNotifications: Job = {
  follows: [`${NOTIFICATION.path}/{id}`],
  async settle({ id }, context) {
    const { own, clock } = context;
    const path = `${NOTIFICATION.path}/${id}`;
    const stored = own.read<NotificationItem>(path);
    if (!stored) return null;
    const item = completed(NOTIFICATION.blank(), stored);
    const now = clock.now();
    const at = item.status === 'sent' ? now : item.status === 'scheduled' ? item.scheduledTime : null;
    if (!at) return null;
    if (!isDone(own, path, SENT)) return settleDue(own, path, [{ key: SENT, at, work: (batch) => send(batch, context, path, item) }], now);
    // Somebody has saved it with the status of before.
    if (item.status === 'scheduled') await own.update(path, { status: 'sent' });
    return null;
  },
};

/** A notification on its way to some of its readers. All of a large business at once would keep everybody waiting. */
interface Sending extends Channels {
  uids: string[];
  message: Push;
}
const SENDINGS = 'sendings';
const AT_ONCE = 200;

function send(batch: RecordBatch, context: Context, path: string, item: NotificationItem): void {
  const { title, description, route, push, email, sms } = item;
  const message = { title: title ?? '', body: description ?? '', route };
  const uids = usersIn(context, item);
  while (uids.length) batch.replace(`${SENDINGS}/${context.own.newId()}`, { uids: uids.splice(0, AT_ONCE), message, push, email, sms });
  // The newest ones stand in the inbox, by the time of sending.
  batch.update(path, { status: 'sent', date: context.clock.now() });
}

export const deliver: Job = {
  follows: [`${SENDINGS}/{id}`],
  async settle(_, context, path) {
    const sending = context.own.read<Sending>(path);
    if (!sending) return;
    await context.own.batch((batch) => {
      for (const uid of sending.uids) addMessage(batch, context, uid, sending.message, sending);
      batch.remove(path);
    });
  },
};

/** For those that come with a past, such as the demo business's. */
export const countAsSent = (batch: RecordBatch, id: string): void => markDone(batch, `${NOTIFICATION.path}/${id}`, SENT);

/** Tells composers which channels they may offer. */
export const noteChannels: Job = {
  follows: [MAIL_SETTINGS, TEXT_SETTINGS],
  settle(_, { own }) {
    const [mail, text] = [own.read<MailSettings>(MAIL_SETTINGS), own.read<TextSettings>(TEXT_SETTINGS)];
    const ready: ReadyChannels = { emailSetUp: !!mail, smsSetUp: !!text, email: !!mail?.apiKey, sms: !!text?.accountSid };
    return own.replace(READY_CHANNELS, ready);
  },
};

import { noticesPath, type Notice } from '../../src/records/notice';
import { userPath, type UserRecord } from '../../src/records/user';
import type { Context } from '../context';

/** A push message to every device of one user: into the open app through its live read of notices, and into the outbox. */
export async function notify(context: Context, uid: string, message: Pick<Notice, 'title' | 'body' | 'route'>): Promise<void> {
  const user = context.own.read<UserRecord>(userPath(uid));
  if (!user) return;
  await context.own.add(noticesPath(uid), { ...message, sentAt: context.clock.now(), seen: false });
  const link = message.route ? `\n${context.address}${message.route}` : '';
  context.outbox.send({ kind: 'push', to: user.email, subject: message.title, body: message.body + link });
}

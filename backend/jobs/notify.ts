import { noticesPath, type Notice } from '../../src/records/notice';
import { userPath, type UserRecord } from '../../src/records/user';
import type { Context, RecordBatch } from '../context';

type Push = Pick<Notice, 'title' | 'body' | 'route'>;

/** A push message to every device of one user: into the open app through its live read of notices, and into the outbox. */
export const notify = (context: Context, uid: string, message: Push): Promise<void> =>
  context.own.batch((batch) => addNotice(batch, context, uid, message));

/** The same as part of other writes. */
export function addNotice(batch: RecordBatch, { own, clock, outbox, address }: Context, uid: string, message: Push): void {
  const user = own.read<UserRecord>(userPath(uid));
  if (!user) return;
  const id = own.newId();
  batch.replace(`${noticesPath(uid)}/${id}`, { ...message, id, sentAt: clock.now(), seen: false });
  const link = message.route ? `\n${address}${message.route}` : '';
  outbox.send({ kind: 'push', to: user.email, subject: message.title, body: message.body + link }, batch);
}

import { randomUUID } from 'node:crypto';
import { oneByOne } from '../turns';
import type { Channel, Message, Stream } from './channel';
import { toDocumentPath, toTime } from './paths';
import { type Access, type Caller, DatabaseError, type Documents, type Write } from './types';

/** The writes of one client, one after another: each message is a batch that counts completely or not at all. */
export class WriteStream implements Stream {
  private greeted = false;
  private answered = 0;

  constructor(
    private channel: Channel,
    private documents: Documents,
    private access: Access,
    private caller: Caller,
  ) {}

  async receive(messages: Message[]): Promise<void> {
    for (const message of messages) {
      // After a refusal or a stop the client sends everything unanswered again: doing it here as well would count twice.
      if (this.channel.over) return;
      const streamToken = btoa(String(++this.answered));
      if (this.greeted) {
        this.channel.send({ streamToken, ...(await commit(this.documents, this.access, this.caller, message['writes'])) });
      } else {
        this.greeted = true;
        this.channel.send({ streamId: randomUUID(), streamToken });
      }
    }
  }
}

/** The app's own batches hold a dozen. */
const MOST_WRITES = 500;

/** By database and person: what somebody writes goes one after the other, so that everybody else waits for one of his commits at most. */
const writeInTurn = oneByOne();

/** Applies the writes as this caller and answers as the protocol does. */
export const commit = (documents: Documents, access: Access, caller: Caller, writes: unknown) =>
  writeInTurn(`${documents.project} ${caller?.uid}`, () => apply(documents, access, caller, writes));

async function apply(documents: Documents, access: Access, caller: Caller, writes: unknown) {
  if (!Array.isArray(writes) || !writes.every((write) => write instanceof Object))
    throw new DatabaseError('INVALID_ARGUMENT', 'The writes are missing.');
  if (writes.length > MOST_WRITES) throw new DatabaseError('INVALID_ARGUMENT', `A commit has at most ${MOST_WRITES} writes.`);
  for (const { verify } of writes as Write[]) if (verify) access.get(caller, toDocumentPath(documents.project, verify));
  const { version, results } = await documents.commit(writes as Write[], (path, before, after, batch) =>
    access.write(caller, path, before, after, batch),
  );
  return { commitTime: toTime(version), writeResults: results };
}

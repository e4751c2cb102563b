import { randomBytes } from 'node:crypto';
import type { Stored } from '../../src/records/stored';
import { DAY } from '../../src/rules/duration';
import type { Clock, RecordBatch, Records } from '../context';
import { newId } from '../firestore/paths';
import { seconds } from './charges';
import { signature } from './signature';

interface Endpoint extends Stored {
  address: string;
  events: string[];
  secret: string;
}

interface Delivery extends Stored {
  endpoint: string;
  body: string;
  since: Date;
}

const PATIENCE = 3 * DAY;

/** Tells other systems what happened. An event is sent again every minute until it is accepted, for three days. */
export class Events {
  constructor(
    private readonly store: Records,
    private readonly clock: Clock,
  ) {}

  async addEndpoint(address: string, events: string[]): Promise<string> {
    const secret = `whsec_${randomBytes(24).toString('hex')}`;
    await this.store.add('endpoints', { address, events, secret });
    return secret;
  }

  /** Part of the batch that makes the event true, so none is lost. */
  announce(batch: RecordBatch, type: string, object: object): void {
    const since = this.clock.now();
    const body = JSON.stringify({ id: `evt_${newId()}`, object: 'event', type, created: seconds(since), data: { object } });
    for (const { id } of this.store.readList<Endpoint>('endpoints', { where: [['events', 'array-contains', type]] }))
      batch.replace(`deliveries/${newId()}`, { endpoint: id, body, since });
  }

  async deliver(): Promise<void> {
    for (const { id, endpoint, body, since } of this.store.readList<Delivery>('deliveries', { orderBy: ['since'] })) {
      const now = this.clock.now();
      const { address, secret } = this.store.read<Endpoint>(`endpoints/${endpoint}`) as Endpoint;
      const answer = await fetch(address, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', 'Stripe-Signature': signature(body, secret, now) },
        body,
        signal: AbortSignal.timeout(10_000),
      }).catch(() => null);
      await answer?.body?.cancel();
      if (answer?.ok || now.getTime() - since.getTime() > PATIENCE) await this.store.remove(`deliveries/${id}`);
    }
  }
}

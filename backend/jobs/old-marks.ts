import { INVOICE_EVENTS } from '../../src/records/subscription-payment';
import { SUBSCRIPTIONS } from '../../src/records/subscription';
import { userPath, USERS } from '../../src/records/user';
import type { RecordBatch, Records } from '../context';
import type { StoredDocument } from '../firestore/types';
import { isOld, mark, markDone, type Runs } from './marks';

const COLLECTIONS = ['jobMarks', 'webhookSeen', 'jobRuns'];
/** The marks of a record are named by its path, whose slashes are written as %2F. */
const OLD = /^(\w+)\/((?!.*%2F).+)$/;
/** These began with what was done. */
const COUNTERS: Record<string, (id: string) => string> = {
  newCustomers: userPath,
  newSubscriptions: (id) => `${SUBSCRIPTIONS}/${id}`,
  newSupportMessages: (id) => `${USERS}/${id.replace(/_(?=[^_]*$)/, '/support/')}`,
  payment: (id) => `${INVOICE_EVENTS}/${id}`,
  units: (id) => `invoices/${id}`,
};

/**
 * Older data folders hold a document for each thing that a job has done, named by its record with "_" for "/". Those of records
 * that are still there become the marks of the record, the others go.
 */
export async function gatherOldMarks(own: Records): Promise<void> {
  const marks = COLLECTIONS.flatMap((collectionId) => own.documents.query('', { from: [{ collectionId }] }));
  const old = marks.filter(({ path }) => OLD.test(path));
  if (!old.length) return;
  const records = new Map(Array.from(own.documents.all(), ({ path }) => [path.replaceAll('/', '_'), path]));

  const move = (batch: RecordBatch, document: StoredDocument) => {
    const { path } = document;
    const [, collection, name] = OLD.exec(path)!;
    batch.remove(path);
    if (collection !== 'jobMarks') {
      const record = records.get(name);
      const { status, last, times } = own.read<Runs & { status: string }>(path)!;
      if (record) mark(batch, record, collection === 'jobRuns' ? { runs: { last, times } } : { told: status });
      return;
    }
    const [, counter, id] = /^([^_]+)_(.+)$/.exec(name) ?? [];
    if (Object.hasOwn(COUNTERS, counter)) {
      const record = COUNTERS[counter](id);
      if (own.documents.get(record) || !isOld(document)) markDone(batch, record, counter);
      return;
    }
    for (let end = name.lastIndexOf('_'); end > 0; end = name.lastIndexOf('_', end - 1)) {
      const record = records.get(name.slice(0, end));
      if (record) return markDone(batch, record, name.slice(end + 1));
    }
  };
  while (old.length) await own.batch((batch) => old.splice(-1000).forEach((document) => move(batch, document)));
}

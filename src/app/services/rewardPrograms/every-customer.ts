import type { Stored } from '../../../records/stored';
import { leaderboardPath, rewardCountsPath } from '../../../records/reward-program';
import type { Database } from '../database/database.service';
import type { RecordWrite } from '../database/source';

/** As many writes as the database takes at once. */
const BATCH = 500;

async function commitAll(database: Database, writes: readonly RecordWrite[]): Promise<void> {
  for (let start = 0; start < writes.length; start += BATCH) await database.commit(writes.slice(start, start + BATCH));
}

/** Gives these customers the same number of a programme's units, whatever they held. Stops at a refusal; a second try begins anew. */
export async function setCounts(database: Database, uids: readonly string[], programId: string, units: number): Promise<void> {
  const record = { [programId]: units };
  await commitAll(
    database,
    uids.map((uid): RecordWrite => ({ act: 'merge', path: rewardCountsPath(uid), record })),
  );
}

export async function emptyLeaderboard(database: Database, programId: string): Promise<void> {
  const path = leaderboardPath(programId);
  const entries = await database.readList<Stored>(path);
  await commitAll(
    database,
    entries.map(({ id }): RecordWrite => ({ act: 'remove', path: `${path}/${id}` })),
  );
}

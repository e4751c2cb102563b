import type { Stored } from '../../../records/stored';
import { leaderboardPath, rewardCountsPath } from '../../../records/reward-program';
import { USERS } from '../../../records/user';
import type { Database } from '../database/database.service';
import type { RecordWrite } from '../database/source';

/** As many writes as the database takes at once. */
const BATCH = 500;

async function commitAll(database: Database, writes: readonly RecordWrite[]): Promise<void> {
  for (let start = 0; start < writes.length; start += BATCH) await database.commit(writes.slice(start, start + BATCH));
}

/** Gives every customer the same number of a programme's units, whatever he held. Stops at a refusal; a second try begins anew. */
export async function setEveryCount(database: Database, programId: string, units: number): Promise<void> {
  const users = await database.readList<Stored>(USERS);
  const record = { [programId]: units };
  await commitAll(
    database,
    users.map(({ id }): RecordWrite => ({ act: 'merge', path: rewardCountsPath(id as string), record })),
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

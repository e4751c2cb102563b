import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { startBackend } from './backend';

/** Lets one backend fill the demo business; every worker starts with a copy of its folder. */
export default async function seed(): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'app-tests-'));
  process.env.SEEDED = join(folder, 'seeded');
  const backend = await startBackend(process.env.SEEDED);
  await backend.stop();
  return () => rmSync(folder, { recursive: true, force: true });
}

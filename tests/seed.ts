import { test } from '@playwright/test';
import { rmSync } from 'node:fs';

import { SEEDED, startBackend } from './backend';

/** Every worker of the app's tests begins with a copy of this folder. */
test('fills the demo business at the first start', async () => {
  rmSync(SEEDED, { recursive: true, force: true });
  const backend = await startBackend(SEEDED);
  await fetch(`${backend.address}/clock`, { method: 'POST', body: '{"advance":0}' }); // answered once all places are counted
  await backend.stop();
});

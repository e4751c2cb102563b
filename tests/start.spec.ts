import { spawnSync } from 'node:child_process';
import { cpSync, rmSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';

import { expect, test } from './app';
import { SEEDED, startBackend } from './backend';

test('says in one line why it cannot start', ({ backend }) => {
  const busy = new URL(backend.address).port;
  const start = (settings: Record<string, string>) => {
    const { status, stderr } = spawnSync(process.execPath, ['dist/backend/main.js'], {
      env: { ...process.env, ...settings },
      encoding: 'utf8',
      timeout: 10_000,
    });
    return `${status} ${stderr}`;
  };
  expect(start({ PORT: busy, DATA: `${SEEDED}-second` })).toMatch(new RegExp(`^1 Port ${busy} is in use.*\n$`));
  expect(start({ PORT: '0', DATA: 'package.json/data' })).toMatch(/^1 The folder .* can't be written\.\n$/);
  expect(start({ PORT: '80000' })).toMatch(/^1 PORT must be .*\n$/);
  expect(start({ DIRECTOR: 'me' })).toMatch(/^1 DIRECTOR must be .*\n$/);
});

test('ends in order when one Ctrl-C arrives twice, from the terminal and from npm', async () => {
  const data = `${SEEDED}-ended`;
  cpSync(SEEDED, data, { recursive: true });
  const backend = await startBackend(data);
  void backend.stop('SIGINT');
  await pause(5);
  expect(await backend.stop('SIGINT')).toBe(0);
  rmSync(data, { recursive: true, force: true });
});

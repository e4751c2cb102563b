import { spawn } from 'node:child_process';
import { existsSync, realpathSync } from 'node:fs';
import { createServer } from 'node:net';
import { dirname, join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

import { onPath, Problem } from './steps.mjs';

/** The platform's own database emulator comes with its command-line tool, as a part that not everybody has installed. */
function findEmulator() {
  const tool = onPath('gcloud');
  const found = tool && join(dirname(realpathSync(tool)), '../platform/cloud-firestore-emulator/cloud_firestore_emulator');
  return found && existsSync(found) && onPath('java') ? found : null;
}

async function freePort() {
  const server = createServer();
  await new Promise((ready) => server.listen(0, '127.0.0.1', ready));
  const { port } = server.address();
  await new Promise((closed) => server.close(closed));
  return port;
}

/** Runs the work beside the emulator, given its host and port. Answers null where there is none. */
export async function withEmulator(work) {
  const emulator = findEmulator();
  if (!emulator) return null;
  const host = `127.0.0.1:${await freePort()}`;
  const [address, port] = host.split(':');
  const child = spawn(emulator, ['start', `--host=${address}`, `--port=${port}`], { detached: true, stdio: 'ignore' });
  const end = () => (child.exitCode ?? child.signalCode) === null && process.kill(-child.pid);
  process.on('exit', end);
  try {
    for (let tries = 0; !(await fetch(`http://${host}`).catch(() => null))?.ok; tries++) {
      if (tries === 300 || child.exitCode !== null) throw new Problem('The database emulator does not start.');
      await pause(200);
    }
    return await work(host);
  } finally {
    end();
    process.off('exit', end);
  }
}

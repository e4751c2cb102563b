import { spawn } from 'node:child_process';
import { existsSync, rmSync, watch } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';

import { alone, backendBundle, install } from './steps.mjs';

await alone(install);

// The app: Angular writes each change to dist/dev, the backend serves it from there. Reload the page to see it.
rmSync('dist/dev', { recursive: true, force: true });
const angular = ['node_modules/@angular/cli/bin/ng.js', 'build', '--watch', '--configuration=development', '--no-progress'];
const app = spawn(process.execPath, angular, { stdio: ['ignore', 'inherit', 'inherit'] });
while (!existsSync('dist/dev/index.html') && app.exitCode === null) await pause(200);

// The backend: bundled on each change, then started anew. Its data stays.
let backend;
let work = Promise.resolve();
const restart = async () => {
  if (backend && backend.exitCode === null) {
    const ended = new Promise((done) => backend.once('exit', done));
    backend.kill();
    await ended;
  }
  backend = spawn(process.execPath, ['--enable-source-maps', 'dist/dev-backend/main.js'], {
    stdio: 'inherit',
    env: { ...process.env, APP: 'dist/dev', EXPLAIN: 'yes' },
  });
};
const restartAfterBuild = {
  name: 'restart',
  setup: (build) => build.onEnd(({ errors }) => void (errors.length || (work = work.then(restart)))),
};
const { context } = await import('esbuild');
const bundler = await context({ ...backendBundle, outdir: 'dist/dev-backend', plugins: [restartAfterBuild] });
await bundler.watch();

// It reads the access rules and the indexes as it starts. Editors write a file in several steps: one restart follows the last.
let changed;
watch('.', (_, file) => {
  if (!/\.rules$|^firestore\.indexes\.json$/.test(file)) return;
  clearTimeout(changed);
  changed = setTimeout(() => (work = work.then(restart)), 100);
});

for (const signal of ['SIGINT', 'SIGTERM']) {
  process.on(signal, async () => {
    app.kill();
    await bundler.dispose();
    await work;
    backend?.kill();
  });
}

import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { utimes } from 'node:fs/promises';
import { delimiter, join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const root = fileURLToPath(new URL('..', import.meta.url));
process.chdir(root);
process.env.PATH = join(root, 'node_modules', '.bin') + delimiter + process.env.PATH;

/** Answers the path of a program that the shell would find. */
export const onPath = (name) =>
  process.env.PATH.split(delimiter)
    .map((folder) => join(folder, name))
    .find(existsSync);

/** Something the person at the keyboard can put right: shown as one line, without a stack. */
export class Problem extends Error {
  name = 'Problem';
}

/** Runs a command line; answers its exit code and what it printed. It ends with this process: a build left behind would write over the next one. */
export function run(command, { env = {} } = {}) {
  const child = spawn(command, { shell: true, detached: true, env: { ...process.env, ...env }, stdio: ['ignore', 'pipe', 'pipe'] });
  const end = () => (child.exitCode ?? child.signalCode) === null && process.kill(-child.pid);
  process.on('exit', end);
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', (text) => (output += text));
  return new Promise((done) =>
    child.on('close', (code) => {
      process.off('exit', end);
      done({ code: code ?? 1, output });
    }),
  );
}

/** Installs the packages when one of the lock file is missing or has another version. */
export async function install() {
  const read = (path) => JSON.parse(readFileSync(path, 'utf8'));
  const missing = ([path, { version, optional }]) => {
    const description = join(path, 'package.json');
    return path && !optional && !(existsSync(description) && read(description).version === version);
  };
  // npm writes its own note of what is there last, so an installation cut short has none.
  if (existsSync('node_modules/.package-lock.json') && !Object.entries(read('package-lock.json').packages).some(missing)) return;
  console.error('Installing packages …');
  const { code, output } = await run('npm ci --ignore-scripts --no-audit --no-fund', { env: { PLAYWRIGHT_SKIP_BROWSER_DOWNLOAD: '1' } });
  if (code) throw new Problem(`${output}\nThe packages could not be installed.`);
}

function digest(paths) {
  const hash = createHash('sha256');
  const add = (path) => {
    if (statSync(path).isDirectory()) for (const name of readdirSync(path).sort()) add(join(path, name));
    else if (!path.endsWith('.spec.ts')) hash.update(path).update(readFileSync(path));
  };
  paths.forEach(add);
  return hash.digest('hex');
}

const APP_SOURCES = ['src', 'angular.json', 'ngsw-config.json', 'package-lock.json', 'tsconfig.json', 'tsconfig.app.json'];

/** Builds the app for production when its sources changed since the last time. The mark stands in the output: no output, no mark. */
export async function buildApp() {
  const mark = 'dist/app/.built';
  const sources = digest(APP_SOURCES);
  if (existsSync(mark) && readFileSync(mark, 'utf8') === sources) return;
  console.error('Building the app …');
  rmSync(mark, { force: true });
  // The builder would cut the start into seventy files; joined they are fetched at once and compress better.
  const { code, output } = await run('ng build --no-progress', { env: { NG_BUILD_OPTIMIZE_CHUNKS: 'true' } });
  if (code) throw new Problem(`${output}\nThe app could not be built.`);
  await compress('dist/app');
  writeFileSync(mark, sources);
}

/** Lays a compressed copy beside every text of the app that gains by it, so that nobody waits for it later. */
async function compress(folder) {
  const texts = readdirSync(folder, { recursive: true }).filter((name) => /\.(js|css|html|json|svg|txt|webmanifest)$/.test(name));
  const work = texts.map(async (name) => {
    const text = readFileSync(join(folder, name));
    if (text.length > 1000) writeFileSync(join(folder, `${name}.br`), await promisify(brotliCompress)(text));
  });
  await Promise.all(work);
}

/** The backend as one file beside its source map; only the store with its machine code stays outside. */
export const backendBundle = {
  entryPoints: ['backend/main.ts'],
  outdir: 'dist/backend',
  bundle: true,
  platform: 'node',
  target: 'node20',
  format: 'esm',
  sourcemap: true,
  external: ['lmdb'],
  banner: { js: "import { createRequire } from 'node:module'; const require = createRequire(import.meta.url);" },
  logLevel: 'warning',
};

export async function buildBackend() {
  const { build } = await import('esbuild');
  await build(backendBundle);
}

const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'];
const LOCK = 'dist/.lock';

/** A killed command leaves its lock behind. Another process may have its number by then, but renews nothing. */
function isHeld() {
  try {
    const pid = Number(readFileSync(LOCK, 'utf8'));
    return pid !== process.pid && process.kill(pid, 0) && Date.now() - statSync(LOCK).mtimeMs < 60_000;
  } catch {
    return false;
  }
}

function take() {
  try {
    mkdirSync('dist', { recursive: true });
    writeFileSync(LOCK, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw new Problem(`The folder ${join(root, 'dist')} can't be written.`);
    if (!isHeld()) rmSync(LOCK, { force: true });
    return false;
  }
}

/** Two commands of one folder must not install or build at the same time. */
export async function alone(work) {
  for (let tries = 0; !take(); tries++) {
    if (tries === 1) console.error('Waiting for another command that is at work in this folder …');
    await pause(200);
  }
  const alive = setInterval(() => void utimes(LOCK, new Date(), new Date()).catch(() => {}), 5000);
  const free = () => rmSync(LOCK, { force: true });
  const leave = () => process.exit(1);
  process.on('exit', free);
  for (const signal of SIGNALS) process.on(signal, leave);
  try {
    return await work();
  } finally {
    clearInterval(alive);
    free();
    process.off('exit', free);
    for (const signal of SIGNALS) process.off(signal, leave);
  }
}

import { execFileSync, spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { createInterface } from 'node:readline';

/** The data folder of a backend that has filled the demo business and ended. */
export const SEEDED = 'test-results/seeded';

/** A backend as people start it, in a process of its own: its address, and a way to end it. */
export interface RunningBackend {
  address: string;
  /** What a hosted project would refuse for want of an index, when the backend runs with EXPLAIN. */
  missingIndexes: string[];
  /** What it has told whoever started it. */
  lines: string[];
  /** What it takes for itself at this moment, in megabytes. Linux alone tells it from what the system keeps of the data file. */
  memory(): number;
  /** Answers its exit code, or null when the signal cut it off. */
  stop(signal?: NodeJS.Signals): Promise<number | null>;
}

export async function startBackend(data: string, port = 0, settings: Record<string, string> = {}): Promise<RunningBackend> {
  const child = spawn(process.execPath, ['--enable-source-maps', 'dist/backend/main.js'], {
    env: { ...process.env, PORT: String(port), DATA: data, APP: 'dist/app', MOVABLE_CLOCK: 'yes', ...settings },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.once('exit', () => child.kill()); // also after a test that failed before its end
  const ended = new Promise<number | null>((done) => child.once('exit', done));
  const missingIndexes: string[] = [];
  const lines: string[] = [];
  const address = await new Promise<string>((ready, fail) => {
    createInterface(child.stdout).on('line', (line) => {
      lines.push(line);
      const found = /http:\/\/127\.0\.0\.1:\d+/.exec(line);
      if (found) ready(found[0]);
      if (line.startsWith('Missing index')) missingIndexes.push(line);
    });
    void ended.then(() => fail(new Error('The backend ended before it was ready.')));
  });
  return {
    address,
    missingIndexes,
    lines,
    memory() {
      const status = `/proc/${child.pid}/status`;
      const own = existsSync(status) && /RssAnon:\s*(\d+)/.exec(readFileSync(status, 'utf8'));
      return Math.round(Number(own ? own[1] : execFileSync('ps', ['-o', 'rss=', '-p', String(child.pid)])) / 1024);
    },
    stop: (signal = 'SIGTERM') => {
      child.kill(signal);
      return ended;
    },
  };
}

import { accessSync, constants, existsSync } from 'node:fs';

import { onPath, Problem, run } from './steps.mjs';

const SHELL = 'chromium-headless-shell';

/**
 * Answers the path of a browser for the tests, installing one when there is none: the path in the setting CHROMIUM, the system's
 * package, or the test tool's own download, for which the answer is empty because the tool finds it by itself.
 */
export async function findBrowser() {
  const set = process.env.CHROMIUM;
  if (set) {
    try {
      accessSync(set, constants.X_OK);
      return set;
    } catch {
      throw new Problem(`CHROMIUM is set to ${set}, which can't be run.`);
    }
  }
  if (!onPath(SHELL) && process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    console.error('Installing a browser for the tests …');
    await run(`apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends ${SHELL}`);
  }
  const found = onPath(SHELL);
  if (found) return found;
  const { code } = await run('playwright install --only-shell chromium');
  if (code) throw new Problem('No browser for the tests could be installed. Set CHROMIUM to the path of a Chromium or Chrome.');
  return '';
}

import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';

import { findBrowser } from './browser.mjs';
import { withEmulator } from './emulator.mjs';
import { alone, buildApp, buildBackend, install, run } from './steps.mjs';

const REPORTS = 'test-results/reports';

/** What a runner's report says: how many tests passed and were skipped, and the names of those that failed. */
const readers = {
  vitest: (report) => ({
    passed: report.numPassedTests,
    skipped: report.numPendingTests + report.numTodoTests,
    failed: report.testResults.flatMap((file) => {
      const failed = file.assertionResults.filter((test) => test.status === 'failed').map((test) => test.fullName);
      return file.status === 'failed' && !failed.length ? [file.name] : failed;
    }),
  }),
  playwright: (report) => {
    const names = (suite, above) => [
      ...suite.specs.filter((spec) => !spec.ok).map((spec) => [...above, spec.title].join(' › ')),
      ...(suite.suites ?? []).flatMap((inner) => names(inner, [...above, inner.title])),
    ];
    return {
      passed: report.stats.expected,
      skipped: report.stats.skipped,
      failed: report.suites.flatMap((suite) => names(suite, [suite.title])),
    };
  },
};

const results = [];

/** One step of the run. A step without tests of its own counts as one; so does a runner that fails before or beside its tests. */
async function step(name, work, reader) {
  const begun = Date.now();
  const report = `${REPORTS}/${name.replaceAll(' ', '-')}.json`;
  const { code, output } = await work(report);
  const counts = { passed: 0, skipped: 0, failed: [] };
  if (reader && existsSync(report)) Object.assign(counts, readers[reader](JSON.parse(readFileSync(report, 'utf8'))));
  else if (!reader && !code) counts.passed = 1;
  if (!counts.failed.length && (code || !counts.passed)) counts.failed = [code ? `ended with code ${code}` : 'ran no test'];
  results.push({ name, output, ...counts });
  const state = counts.failed.length ? `FAILED ${counts.failed.length}` : reader ? `passed ${counts.passed}` : 'passed';
  console.log(`${name.padEnd(20)} ${state.padEnd(12)} ${Math.round((Date.now() - begun) / 1000)} s`);
  return !counts.failed.length;
}

/** Runs the steps side by side, as many as the machine can take. */
async function together(steps) {
  const lane = async () => {
    for (let next = steps.shift(); next; next = steps.shift()) await next();
  };
  await Promise.all(Array.from({ length: Math.max(1, Math.floor(availableParallelism() / 2)) }, lane));
}

const command = (line) => () => run(line);
const attempt = async (work) => {
  try {
    await work();
    return { code: 0, output: '' };
  } catch (error) {
    return { code: 1, output: String(error.message ?? error) };
  }
};

/** The table of access cases once more, judged by the platform's own engine. */
async function officialAccess() {
  const line = (report) => `vitest run backend/access/access.spec.ts --reporter=default --reporter=json --outputFile.json=${report}`;
  const done = await withEmulator((host) =>
    step('official access', (report) => run(line(report), { env: { FIRESTORE_EMULATOR_HOST: host } }), 'vitest'),
  );
  if (done === null) console.log("official access      passed over: the cloud tool's database emulator is not installed here");
}

await alone(async () => {
  await install();
  const browser = await findBrowser();
  rmSync(REPORTS, { recursive: true, force: true });
  mkdirSync(REPORTS, { recursive: true });
  Object.assign(process.env, { CI: 'true', NO_COLOR: '1' }); // with CI set, the runners refuse a forgotten ".only"

  const inBrowser = (report) => run('playwright test', { env: { CHROMIUM: browser, PLAYWRIGHT_JSON_OUTPUT_FILE: report } });
  await together([
    async () => {
      if (await step('build', () => attempt(() => Promise.all([buildApp(), buildBackend()]))))
        await step('browser tests', inBrowser, 'playwright');
      else console.log('browser tests        not run, because there is no build');
    },
    () =>
      step('app tests', (report) => run(`ng test --no-progress --reporters=default --reporters=json --output-file=${report}`), 'vitest'),
    () => step('unit tests', (report) => run(`vitest run --reporter=default --reporter=json --outputFile.json=${report}`), 'vitest'),
    officialAccess,
    () => step('lint', command('eslint --max-warnings 0 src backend tests scripts')),
    () => step('types', command('tsc -p tsconfig.backend.json')),
    () => step('unused code', command('knip')),
    () => step('format', command('prettier --check --log-level warn src backend tests scripts')),
  ]);
});

const failures = results.filter((result) => result.failed.length);
if (failures.length) {
  console.log(`\nFailed:\n${failures.flatMap(({ name, failed }) => failed.map((test) => `  ${name}: ${test}`)).join('\n')}`);
  for (const { name, output } of failures) console.log(`\n----- ${name} -----\n${output.trim()}`);
}
const sum = (count) => results.reduce((total, result) => total + count(result), 0);
const skipped = sum((result) => result.skipped);
const closing = `${sum((result) => result.passed)} passed, ${sum((result) => result.failed.length)} failed`;
console.log(`\n${closing}${skipped ? `, ${skipped} skipped` : ''}`);
process.exitCode = failures.length ? 1 : 0;

import { defineConfig } from '@playwright/test';
import { existsSync } from 'node:fs';
import { availableParallelism } from 'node:os';

const installed = '/usr/bin/chromium-headless-shell';
const reported = process.env.PLAYWRIGHT_JSON_OUTPUT_FILE;

/** The production build in a real browser, each worker with a backend of its own. Build first: `npm test` does. */
export default defineConfig({
  testDir: 'tests',
  outputDir: 'test-results/browser',
  projects: [
    { name: 'backend', testMatch: 'tests/backend/**/*.spec.ts' },
    { name: 'seed', testMatch: 'seed.ts' },
    { name: 'app', testIgnore: 'tests/backend/**', dependencies: ['seed'] },
  ],
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: Math.max(4, Math.floor(availableParallelism() * 0.75)),
  retries: 0,
  timeout: 90_000,
  expect: { timeout: 15_000 },
  reporter: reported ? [['list'], ['json']] : 'list',
  use: {
    viewport: { width: 414, height: 736 },
    serviceWorkers: 'block', // it fetches the app a second time for each person; tests that go on without a connection allow it
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM || (existsSync(installed) ? installed : undefined),
      args: ['--no-sandbox', '--font-render-hinting=none'],
    },
  },
});

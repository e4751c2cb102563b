import { defineConfig } from 'vitest/config';

/** For the app's own tests, and for all others: only a test that fails shows what was logged. */
export default defineConfig({ test: { silent: 'passed-only' } });

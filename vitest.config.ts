import { defineConfig } from 'vitest/config';

/** Records, rules and the backend run without a browser; the app's own tests run through Angular's builder. */
export default defineConfig({
  test: { globals: true, testTimeout: 30_000, hookTimeout: 60_000, include: ['{backend,src/records,src/rules}/**/*.spec.ts'] },
});

import { defineConfig, mergeConfig } from 'vitest/config';

import base from './vitest-base.config';

/** Records, rules and the backend run without a browser; the app's own tests run through Angular's builder. */
export default mergeConfig(
  base,
  defineConfig({
    test: { globals: true, testTimeout: 30_000, hookTimeout: 60_000, include: ['{backend,src/records,src/rules}/**/*.spec.ts'] },
  }),
);

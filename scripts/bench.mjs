import { findBrowser } from './browser.mjs';

await import('./build.mjs');
process.env.CHROMIUM = await findBrowser();
const { build } = await import('esbuild');
await build({
  entryPoints: ['tests/bench.ts'],
  outfile: 'dist/bench.js',
  bundle: true,
  platform: 'node',
  format: 'esm',
  packages: 'external',
  logLevel: 'warning',
});
await import('../dist/bench.js');

import { findBrowser } from './browser.mjs';
import { alone, buildApp, buildBackend, install } from './steps.mjs';

await alone(async () => {
  await install();
  process.env.CHROMIUM = await findBrowser();
  await buildApp();
  await buildBackend();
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
});
await import('../dist/bench.js');

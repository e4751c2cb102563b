import { alone, buildApp, buildBackend, install } from './steps.mjs';

await alone(async () => {
  await install();
  await buildApp();
  await buildBackend();
});

await import('./build.mjs');
await import('../dist/backend/main.js');

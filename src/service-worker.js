/*
 * The app's own files come from Angular's worker, so that the app starts without a connection. Everything else goes past it: it would answer
 * a lost connection with an empty reply of status 504, for which the database client waits for ever.
 */
const FILES = /^\/([^/]*|(svg|assets|media|ngsw)\/.*)$/;

addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url);
  if (event.request.method !== 'GET' || origin !== location.origin || !FILES.test(pathname)) event.stopImmediatePropagation();
});

/*
 * The sign-in tells the worker whenever it is stored, and waits a while for an answer. The database hears of a renewed one only then, and sends
 * again what is under way.
 */
addEventListener('message', ({ data, ports }) => {
  if (data?.eventId) ports[0]?.postMessage({ eventId: data.eventId, status: 'unknown' });
});

importScripts('ngsw-worker.js');

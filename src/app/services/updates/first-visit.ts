/** The app's files, as the service worker keeps them. */
const FILE = /^\/([^/]+\.(js|css)|(svg|assets|media)\/.+)$/;

/**
 * What the first visit has fetched came before the service worker, which keeps only what it hands out itself. Asked for again, it is there
 * without a connection too.
 */
export function keepFirstVisit(): void {
  const again = () => {
    for (const { name } of performance.getEntriesByType('resource')) {
      const { origin, pathname } = new URL(name);
      if (origin === location.origin && FILE.test(pathname)) fetch(name).catch(() => {}); // the next visit keeps it
    }
  };
  // The last of it may still be on its way.
  navigator.serviceWorker?.addEventListener('controllerchange', () => setTimeout(again, 1000), { once: true });
}

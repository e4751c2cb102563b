import { environment } from '../../../environments/environment';

export type Counter = (...command: unknown[]) => void;
/** Holds the commands until the provider's script has come and takes them over. */
type Queue = Counter & { q?: unknown[][]; l?: number };

declare global {
  interface Window {
    ga?: Queue;
    GoogleAnalyticsObject?: string;
  }
}

/** Counts without cookies and without whole addresses of visitors. */
export function startWebAnalytics(window: Window, trackingId: string): Counter {
  const queue: Queue = (...command) => void (queue.q ??= []).push(command);
  window.ga ??= queue;
  window.ga.l = Date.now();
  window.GoogleAnalyticsObject = 'ga';
  const script = window.document.createElement('script');
  script.async = true;
  script.src = environment.analyticsScript;
  window.document.head.append(script);

  const count: Counter = (...command) => window.ga?.(...command);
  count('create', trackingId, { storage: 'none' });
  count('set', 'checkProtocolTask', null); // phones serve the app's pages themselves
  count('set', 'anonymizeIp', true);
  count('set', 'forceSSL', true);
  count('send', 'pageview');
  return count;
}

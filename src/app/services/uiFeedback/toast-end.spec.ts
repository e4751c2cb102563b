import { type Event, NavigationStart, type Router } from '@angular/router';
import { Subject } from 'rxjs';

import { pageLeft } from './toast-end';

afterEach(() => vi.useRealTimers());

test('a message stays where the app leads right behind it, and goes with that page', () => {
  vi.useFakeTimers();
  const events = new Subject<Event>();
  const router = { url: '/form', events } as unknown as Router & { url: string };
  const go = (url: string) => {
    events.next(new NavigationStart(1, url));
    Object.assign(router, { url });
  };
  let left = false;
  pageLeft(router).subscribe(() => (left = true));
  go('/thanks');
  vi.advanceTimersByTime(2000);
  go('/thanks?mode=form');
  expect(left).toBe(false);
  go('/hours');
  expect(left).toBe(true);
});

import { type Event, NavigationStart, type Router } from '@angular/router';
import { Subject } from 'rxjs';

import { pageLeft, pageOpened } from './toast-end';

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

test('news of another page go as it is opened, and those of one of its lists with that list alone', () => {
  const events = new Subject<Event>();
  const gone: string[] = [];
  for (const page of ['/friends', '/friends?mode=requests'])
    pageOpened({ events } as unknown as Router, page).subscribe(() => gone.push(page));
  events.next(new NavigationStart(1, '/friends?mode=confirmed'));
  expect(gone).toEqual(['/friends']);
  events.next(new NavigationStart(2, '/friends?mode=requests'));
  expect(gone).toContain('/friends?mode=requests');
});

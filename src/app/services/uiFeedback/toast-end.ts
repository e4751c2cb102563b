import { type Event, NavigationStart, type Router } from '@angular/router';
import { filter, type Observable, switchMap, timer } from 'rxjs';

const pathOf = (url: string) => url.split('?')[0];

const going = (router: Router, wanted: (url: string) => boolean): Observable<Event> =>
  router.events.pipe(filter((event) => event instanceof NavigationStart && wanted(event.url)));

/** When people leave the page that a message speaks of. The app may lead there right behind the message. */
export const pageLeft = (router: Router): Observable<Event> =>
  timer(1000).pipe(
    switchMap(() => {
      const page = pathOf(router.url);
      return going(router, (url) => pathOf(url) !== page);
    }),
  );

/** When they open it. Its address may name one of several lists. */
export const pageOpened = (router: Router, page: string): Observable<Event> => going(router, (url) => [url, pathOf(url)].includes(page));

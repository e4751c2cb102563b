import { type Event, NavigationStart, type Router } from '@angular/router';
import { filter, type Observable, switchMap, timer } from 'rxjs';

const pathOf = (url: string) => url.split('?')[0];

const going = (router: Router, wanted: (path: string) => boolean): Observable<Event> =>
  router.events.pipe(filter((event) => event instanceof NavigationStart && wanted(pathOf(event.url))));

/** When people leave the page that a message speaks of. The app may lead there right behind the message. */
export const pageLeft = (router: Router): Observable<Event> =>
  timer(1000).pipe(
    switchMap(() => {
      const page = pathOf(router.url);
      return going(router, (path) => path !== page);
    }),
  );

/** When they open it. */
export const pageOpened = (router: Router, page: string): Observable<Event> => going(router, (path) => path === page);

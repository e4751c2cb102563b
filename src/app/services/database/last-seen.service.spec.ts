import { TestBed } from '@angular/core/testing';

import { setScene, settled } from '../../testing';
import { LastSeen } from './last-seen.service';

/** What a start of the app shows, one after the other. */
async function start(): Promise<unknown[]> {
  const shown: unknown[] = [];
  const seen = TestBed.runInInjectionContext(() => new LastSeen());
  const run = seen.live<{ title: string }>('pages/home').subscribe((page) => shown.push(page?.title));
  await settled();
  run.unsubscribe();
  return shown;
}

test('a start begins with what the last one has shown; what has changed or gone since follows', async () => {
  const { database } = await setScene({ 'pages/home': { title: 'Monday' } });
  expect(await start()).toEqual(['Monday']);
  expect(await start()).toEqual(['Monday']);
  await database.update('pages/home', { title: 'Tuesday' });
  expect(await start()).toEqual(['Monday', 'Tuesday']);
  await database.remove('pages/home');
  expect(await start()).toEqual(['Tuesday', undefined]);
  expect(await start()).toEqual([undefined]);
});

import { filter, firstValueFrom, type Observable, timeout } from 'rxjs';

/** So long somebody waits for what the server writes, when its answer was lost. */
const PATIENCE = 4000;

/** The first value that fits, or null when none comes in time. */
export const soon = <T>(values: Observable<T>, fits: (value: T) => boolean): Promise<T | null> =>
  firstValueFrom(values.pipe(filter(fits), timeout(PATIENCE))).catch(() => null);

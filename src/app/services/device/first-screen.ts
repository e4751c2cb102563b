import { ReplaySubject } from 'rxjs';

/** Told once the first screen is drawn, for whatever would only delay it. */
export const firstScreenDrawn = new ReplaySubject<void>(1);

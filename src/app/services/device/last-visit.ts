import { DeviceMap } from './device-map';

/*
 * What the device saw last, for its next start. On the first visit `src/first-screen.ts` writes it while the code of the app arrives: whoever
 * needs it reads it when the app starts, not before.
 */

/** What a first screen is made of, by path. */
export const seenRecords = () => new DeviceMap<object>('lastSeen');

/** The home page, as "route". */
export const seenHome = () => new DeviceMap<string>('home');

/*
 * Looks on disk for each sound's file, relative to the working directory, so run it from the
 * project root.
 */
import { existsSync } from 'node:fs';
import { SOUNDS } from './sounds';

it.each(SOUNDS)('$key comes with the app', ({ path }) => {
  expect(existsSync(`src/${path}`)).toBe(true);
});

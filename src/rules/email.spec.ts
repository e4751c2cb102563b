/*
 * Runs `isEmail` over addresses paired with the expected verdict: quoted names, bracketed IPv4
 * hosts and non-ASCII letters pass, while one-letter endings, doubled dots and stray spaces fail.
 */
import { isEmail } from './email';

test.each([
  ['anna@quellon.test', true],
  ['anna.b+c@mail.quellon-fit.test', true],
  ['żółw@quellon.test', true],
  ['"anna @ home"@quellon.test', true],
  ['anna@[127.0.0.1]', true],
  ['', false],
  ['anna@quellon', false],
  ['anna..b@quellon.test', false],
  ['anna@quellon.t', false],
  ['anna@quellon.t3', false],
  ['anna@quellon.test ', false],
  ['anna b@quellon.test', false],
  ['anna@[127.0.0]', false],
])('%s: %s', (text, valid) => expect(isEmail(text)).toBe(valid));

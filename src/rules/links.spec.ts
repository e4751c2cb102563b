import { linkIn } from './links';

it.each([
  ['/content/7?from=http', '/content/7?from=http'],
  ['//evil.test/a', null],
  ['https://quellon.test/a?b=c#d', 'https://quellon.test/a?b=c#d'],
  ['Book here: https://quellon.test/a. Or here: https://quellon.test/b', 'https://quellon.test/a'],
  ['(see http://quellon.test/a_(b)), thanks', 'http://quellon.test/a_(b)'],
  ['Is http the same as https?', null],
])('a message "%s" leads to %s', (text, link) => expect(linkIn(text)).toBe(link));

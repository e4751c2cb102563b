// @vitest-environment jsdom
import { Marked } from 'marked';

import { FRAGMENTS } from './fragments';

const shown = (text: string): HTMLElement => {
  // Without `async: false` the type of the result would include a promise, which cannot be
  // assigned as markup.
  document.body.innerHTML = new Marked().parse(text, { async: false });
  return document.body;
};

it.each([
  ['a plain link', 'My orders', '/purchases'],
  ['signs of markup, scripts and Markdown', `*Women's* "<b>Yoga</b>" & [tea]`, `/forms/a'b"c\\d?x=<1>&y=2`],
])('a button shows its title and leads to its page: %s', (_, title, route) => {
  const button = shown(`${FRAGMENTS.button({ title, route, icon: 'star' })}\n\nText`).querySelector('ion-button') as HTMLElement;
  const went: unknown[] = [];
  // Listens before the click, because the button dispatches its event synchronously. The listener
  // goes after one event, so it does not hear the next case.
  document.addEventListener('routeTo', (event) => went.push((event as CustomEvent).detail), { once: true });
  button.click();
  expect([button.textContent, went]).toEqual([title, [route]]);
});

it.each([
  ['image', 'img'],
  ['markdownImage', 'img'],
  ['video', '.videoWrapper > iframe'],
  ['youtube', '.videoWrapper > iframe'],
  ['audio', 'audio[controls] > source'],
] as const)('%s keeps the address of its file', (piece, selector) => {
  const address = 'https://files.example/o/media%2Fa_(1)_b.png?alt=media&token="><script>';
  const element = shown(FRAGMENTS[piece](address)).querySelector(selector);
  // Compares decoded addresses, as the Markdown piece writes signs such as "(" as %28 while the
  // others keep them. Both sides must name the same file, not be spelled alike.
  expect(decodeURIComponent(element?.getAttribute('src') ?? '')).toBe(decodeURIComponent(address));
});

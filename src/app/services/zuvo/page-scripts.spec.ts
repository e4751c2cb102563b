import { toMarkup } from '../markdown';
import { scriptedFields, withoutScripts } from './page-scripts';

test.each([
  '<button onclick="act()">Act</button>',
  '[Act](javascript:act())',
  '<b title="\n\n[A](x)<img src=x onerror=act()>\n\n">Act</b>',
  '<svg><a><animate attributeName="href" values="x;javascript:act()" /></a></svg>',
  '<noscript><p title="</noscript><img src=x onerror=act()>"></noscript>',
  '<ion-icon sanitize="false" src="data:image/svg+xml;utf8,<svg><image href=x onerror=act() /></svg>"></ion-icon>',
])('nothing acts in what staff without the right to scripts import: %s', (html) => {
  expect(scriptedFields({ html })).toEqual(['html']);
  const page = document.implementation.createHTMLDocument();
  page.body.innerHTML = toMarkup(withoutScripts({ html }).html);
  expect(page.querySelector('noscript, [sanitize], [onclick], [onerror], [href^=javascript], [values*=javascript]')).toBeNull();
});

test('a text without scripts stays as its author wrote it', () => {
  const page = { html: '# Plan\n\n> A & B\n\n<div class="x">[Book](/bookables)</div>', scripts: [] };
  expect(withoutScripts(page)).toEqual(page);
});

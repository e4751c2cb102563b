import { toMarkup } from './markdown';

test.each([
  ['a toolbar fills its header', '<ion-toolbar><ion-title>Plan</ion-title></ion-toolbar>', 'body > ion-toolbar > ion-title'],
  ['a card keeps what it holds', '<ion-card class="x"><div>\n<h2>Plan</h2>\n</div></ion-card>', 'body > ion-card > div > h2'],
  [
    'also when a block begins on a later line',
    '<ion-card><ion-card-content>\n<div>Plan</div>\n</ion-card-content></ion-card>',
    'ion-card div',
  ],
  ['indented markup is no code', '<section>\n\n    <div>\n\n        <h2>Plan</h2>\n\n    </div>\n</section>', 'section > div > h2'],
  ['an icon stands in its line', '<ion-icon name="star"></ion-icon> *Plan*', 'body > p > ion-icon + em'],
  ['a list keeps its steps', '1. Run\n\n    Slowly\n\n2. Rest', 'ol > li:first-child > p:last-child'],
  ['code stands between fences', '```\n<b>Plan</b>\n```', 'pre > code:not(:has(b))'],
])('%s', (_, text, found) => {
  document.body.innerHTML = toMarkup(text);
  expect(document.querySelector(found)).not.toBeNull();
});

test('style rules pass through unchanged', () => {
  const rules = '.plan > * { color: red }\n\n.rest > * { color: blue }\n\n    .rest { margin: 0 }';
  document.body.innerHTML = toMarkup(`<div>Plan</div><style>${rules}</style>\n\n*Rest*`);
  expect(document.body.querySelector('style')?.textContent).toBe(rules);
  expect(document.querySelector('p > em')?.textContent).toBe('Rest');
});

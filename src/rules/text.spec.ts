import { plainText } from './text';

test.each([
  ['# Warm up\n> *Slowly*, for __ten__ minutes', 'Warm up\nSlowly, for ten minutes'],
  ['See [our page](/pages/map) ![map](a.png)and `bring` **some water**.', 'See our page and bring some water.'],
  ['<b>Bold</b>', ' Bold '],
  ['3 * 4 * 5 #1 snake_case_name, 5*3*2, a < b', '3 * 4 * 5 #1 snake_case_name, 5*3*2, a < b'],
  [null, ''],
])('%j reads "%s"', (markdown, words) => expect(plainText(markdown)).toBe(words));

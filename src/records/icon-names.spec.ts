/*
 * Looks up each icon on offer among the SVG files of the ionicons package, under its mapped name
 * where there is one.
 */
import { existsSync } from 'node:fs';

import { OLD_ICON_NAMES } from '../app/icons';
import { ICON_NAMES } from './icon-names';

test('every icon that staff can choose has a drawing', () => {
  const drawn = (name: string) => existsSync(`node_modules/ionicons/dist/svg/${OLD_ICON_NAMES[name] ?? name}.svg`);
  expect(ICON_NAMES.filter((name) => !drawn(name))).toEqual([]);
  // A set drops duplicates, so equal counts mean that no name stands twice.
  expect([ICON_NAMES.length, new Set(ICON_NAMES).size, ICON_NAMES[0], ICON_NAMES.at(-1)]).toEqual([
    379,
    379,
    'add-circle-outline',
    'logo-youtube',
  ]);
});

// Writes src/rules/tz-data.json, the time zones that the app carries: every name, with the rules of 2000 to 2050.
// Run it after an update of moment-timezone.
import { readFileSync, writeFileSync } from 'node:fs';
import moment from 'moment-timezone/moment-timezone-utils.js';

const packed = JSON.parse(readFileSync(new URL('../node_modules/moment-timezone/data/packed/latest.json', import.meta.url), 'utf8'));
moment.tz.load(packed);
const { version, zones, links } = moment.tz.filterLinkPack(
  { version: packed.version, zones: packed.zones.map(moment.tz.unpack), links: packed.links, countries: [] },
  2000,
  2050,
  false,
);
// Merging like zones leaves links to links, which the library does not follow: each has to name its zone.
const known = new Set(zones.map((zone) => zone.split('|')[0]));
const targets = new Map(links.map((link) => link.split('|').reverse()));
const zoneOf = (name) => (known.has(name) ? name : zoneOf(targets.get(name)));
const direct = [...targets.keys()].filter((name) => !known.has(name)).map((name) => `${zoneOf(name)}|${name}`);
writeFileSync(
  new URL('../src/rules/tz-data.json', import.meta.url),
  JSON.stringify({ version, zones, links: direct, countries: [] }) + '\n',
);
console.log(`${zones.length} zones and ${links.length} links of ${version}`);

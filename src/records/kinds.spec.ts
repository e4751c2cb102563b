/// <reference types="vite/types/importMeta.d.ts" />
import { readdirSync, readFileSync } from 'node:fs';

import { firestoreAccess } from '../../backend/access/access';
import { readRules } from '../../backend/access/rules';
import { PAGE_TEMPLATES } from '../app/pages/pellion-route-wizard/page-templates';
import { assetKind } from './asset-kinds';
import { AUDIENCE_KINDS } from './audience-kinds';
import type { RecordKind } from './kind';
import { MENU_ASSETS } from './menu-assets';
import type { Stored } from './stored';

type Kind = RecordKind<Stored>;
/**
 * Interfaces leave nothing behind at run time, so a kind is known by its fields. A settings kind
 * such as FORM_SETTINGS has "blank" but no "editor" and is passed over.
 */
const isKind = (one: unknown): one is Kind => typeof one === 'object' && one !== null && 'editor' in one && 'blank' in one;
/**
 * Loads the modules of this folder and keeps each exported kind with the name of its export, so a
 * new kind is tested without being entered here.
 */
const KINDS = Object.values(import.meta.glob<object>(['./*.ts', '!./*.spec.ts'], { eager: true }))
  .flatMap((file) => Object.entries(file))
  .filter((entry): entry is [string, Kind] => isKind(entry[1]));

/** Read as text: some pages come with their addresses, and those need a browser. */
const routes = [...readFileSync('src/app/routes.ts', 'utf8').matchAll(/'\.(\/routes\/.*)'/g)]
  .map(([, file]) => readFileSync(`src/app${file}.ts`, 'utf8'))
  .join('');
/** What leads to a list: a tile, a button, or the filter of another list. */
const screens = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
  .filter((file) => /^(pages|components).*\.(html|ts)$/.test(file) && !file.endsWith('.spec.ts'))
  .map((file) => readFileSync(`src/app/${file}`, 'utf8'))
  .join('');
const roles = ['users/ann/groups/staff'];
/**
 * The rules are run against a pretend database in which one document exists: the one that puts ann
 * in the staff group. A lookup of another path finds nothing.
 */
const access = firestoreAccess(readRules(readFileSync('firestore.rules', 'utf8'), 'cloud.firestore'), {
  get: (path) => (roles.includes(path) ? { path, fields: {}, created: 0, updated: 0 } : undefined),
});
/**
 * Types cannot be asked at run time, but a blank record has every field, and blankAudience()
 * brings "requiredGroups" along.
 */
const hasAudience = (kind: Kind) => 'requiredGroups' in kind.blank();
const customerPlaces = Object.values(MENU_ASSETS).flatMap(({ all, container }) => [all, container.all]);
/**
 * Turns a refusal, which arrives as an exception, into false. Any other error thrown by the
 * request counts as a refusal too.
 */
const allows = (request: () => void): boolean => {
  try {
    request();
    return true;
  } catch {
    return false;
  }
};
/**
 * For FORM this tries to write "forms/forms/forms/new" as ann. The record is empty, so a rule that
 * asks for certain fields would refuse it.
 */
const staffMayAdd = (path: string) => allows(() => access.write({ uid: 'ann', token: {} }, `${path}/new`, undefined, {}, new Map()));
/**
 * The null stands for nobody being signed in, so a rule that asks for a user fails here.
 */
const visitorsMayRead = (path: string) => allows(() => access.get(null, `${path}/any`));

/**
 * "name" is the name of the export, such as "FORM", and "without" lists the same names. Renaming
 * an exported kind therefore means renaming it there as well.
 */
type Need = [what: string, has: (kind: Kind, name: string) => boolean, without: string[]];

/** What a kind needs, and those that do without it on purpose: edited in a window, stored elsewhere, or reached by their address alone. */
const NEEDS: Need[] = [
  ['its list in src/app/routes, in a file that routes.ts takes', ({ list }) => routes.includes(`'${list}'`), []],
  ['its editor in src/app/routes', ({ editor }) => routes.includes(`'${editor}/:`), ['APP_LINK', 'CUSTOM_PAGE', 'FILTERING_TAG', 'MEDIA']],
  ['a rule in firestore.rules that lets staff write it', ({ path }) => staffMayAdd(path), ['APP_LINK', 'DISCOUNT_CODE']],
  ['a rule in firestore.rules that lets customers read it', (kind) => !hasAudience(kind) || visitorsMayRead(kind.path), []],
  [
    'a tile in control-tiles.ts, or another screen that leads to its list',
    ({ list }, name) => new RegExp(`['"]/${list}['"]|kind: ${name},\\s+label:`).test(screens),
    ['FILTERING_TAG', 'NOTIFICATION_PROGRAM'],
  ],
  ['asset-kinds.ts', ({ asset }) => !asset || !!assetKind(asset), []],
  [
    'audience-kinds.ts',
    (kind) => !hasAudience(kind) || Object.values<unknown>(AUDIENCE_KINDS).includes(kind),
    ['GROUP_COLLECTION', 'NOTIFICATION_PROGRAM', 'USER_GROUP'],
  ],
  [
    'page-templates.ts, for links to its records',
    (kind) => !hasAudience(kind) || PAGE_TEMPLATES.some(({ records }) => records === kind),
    ['NOTIFICATION_PROGRAM', 'SHIPPING_METHOD'],
  ],
  [
    'menu-assets.ts, for the offer of a link to a new record',
    (kind) => !hasAudience(kind) || PAGE_TEMPLATES.some(({ link, records }) => records === kind && customerPlaces.includes(link.route)),
    ['CUSTOM_PAGE', 'NOTIFICATION_PROGRAM', 'SHIPPING_METHOD'],
  ],
];

// Each pair of name and kind becomes a test of its own, titled with the name.
test.each(KINDS)('%s stands wherever a kind of record must', (name, kind) => {
  // An exemption only silences a need that is not met; one that is no longer necessary goes
  // unnoticed.
  const missing = NEEDS.filter(([, has, without]) => !has(kind, name) && !without.includes(name));
  // Comparing the texts with an empty list makes a failure print everything the kind still lacks
  // at once.
  expect(missing.map(([what]) => what)).toEqual([]);
});

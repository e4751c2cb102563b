import type { StoredAudience } from '../records/kind';
import { type KindPlaces, type MenuAssetType, MENU_ASSETS } from '../records/menu-assets';
import type { Stored } from '../records/stored';
import { type MenuEntry, newMenuEntry } from '../records/theme';
import { locationsOf } from './audience';
import { capitalized } from './text';

/** What a link leads to: one record, all of its kind, or those of its group. */
export type LinkScope = 'specific' | 'all' | 'container';

/** A record as far as links to it ask. */
export interface LinkedRecord {
  kind: MenuAssetType;
  id: string;
  name: string;
  containerId: string | null;
  containerName: string | null;
}

const followedBy = (address: string, id: string | null): string => (address ? address + id : '');

const addressesOf = (kind: string): KindPlaces | undefined =>
  Object.hasOwn(MENU_ASSETS, kind) ? MENU_ASSETS[kind as MenuAssetType] : undefined;

/** Where a record, its kind, its container and the list of containers are found; empty where a kind has no such page. */
export function placesOf(kind: string, id: string | null, containerId: string | null): Record<LinkScope | 'containers', string> {
  const places = addressesOf(kind);
  return {
    specific: followedBy(places?.one ?? '', id),
    all: places?.all ?? '',
    container: followedBy(places?.container.one ?? '', containerId),
    containers: places?.container.all ?? '',
  };
}

export const linkIcon = (kind: string): string | undefined => addressesOf(kind)?.icon;

/** What the container with this id is called. */
export function containerTitle<T extends Stored>(containers: readonly T[], id: string | null, title: keyof T): string {
  const container = containers.find((one) => one.id === id);
  return container ? (container[title] as string) : 'Container';
}

/** The link that staff have asked for, with the audience of the record. A list has records of other locations too. */
export function recordLink(record: LinkedRecord, scope: LinkScope, icon: string | null, audience: StoredAudience = {}): MenuEntry {
  const title = {
    specific: capitalized(record.name),
    all: addressesOf(record.kind)?.title ?? record.kind,
    container: capitalized(record.containerName),
  }[scope];
  return newMenuEntry({
    icon: icon || linkIcon(record.kind),
    title,
    route: placesOf(record.kind, record.id, record.containerId)[scope],
    requiredGroups: audience.requiredGroups ?? [],
    restrictedGroups: audience.restrictedGroups ?? [],
    platforms: audience.platforms ?? [],
    authStates: audience.authStates ?? [],
    availableAt: scope === 'specific' ? locationsOf(audience) : [],
  });
}

interface OwnRecords {
  links: [title: string, route: string, icon: string][];
  /** Where a link may lead to the records of one form or sequence, the part of its address that says so. */
  part?: string;
  ending?: string;
}

/** Kinds whose records a customer can have of his own. */
const OWN: { [Kind in MenuAssetType]?: OwnRecords } = {
  Products: {
    links: [
      ['My Orders', '/purchases', 'cart'],
      ['My Addresses', '/users/myaddresses', 'cube'],
    ],
  },
  Bookables: { links: [['My Bookings', '/bookings', 'calendar']] },
  Subscribables: { links: [['My Subscriptions', '/subscriptions', 'repeat']] },
  Forms: { links: [['My Forms', '/myforms', 'list-box']], part: 'form', ending: '' },
  Sequence: { links: [['My Sequence Completions', '/mysequencecompletions', 'timer']], part: 'sequence', ending: ' Completions' },
};

/** The customer's own forms or timer runs: of one record, of its group, or all. Other kinds leave no choice and give nothing. */
export function ownRecordsConfig(record: LinkedRecord, scope: string | null): { route: string; name: string; icon: string } | undefined {
  const { links, part, ending } = OWN[record.kind] ?? {};
  if (!links || !part) return undefined;
  const [[title, route, icon]] = links;
  if (scope === 'all') return { route, name: title, icon };
  if (scope === 'specific') return { route: `${route}/${part}/${record.id}`, name: `My ${record.name}${ending}`, icon };
  if (scope === 'container') return { route: `${route}/group/${record.containerId}`, name: `My ${record.containerName}${ending}`, icon };
  return { route: '', name: '', icon };
}

/** The links for the profile page that lead a customer to what he has of this kind; and whether these are things he pays for. */
export function ownRecordsLinks(record: LinkedRecord, scope: string | null): { links: MenuEntry[]; paid: boolean } {
  const own = OWN[record.kind];
  if (!own) return { links: [], paid: false };
  if (!own.part) return { links: own.links.map(([title, route, icon]) => newMenuEntry({ title, route, icon })), paid: true };
  const chosen = ownRecordsConfig(record, scope);
  return { links: chosen?.route ? [newMenuEntry({ title: chosen.name, route: chosen.route, icon: chosen.icon })] : [], paid: false };
}

/** What the customer's own records are called, for the question whether they get a link. */
export function ownRecordsName(kind: MenuAssetType): string {
  return kind === 'Forms' ? 'My Form Submissions' : (OWN[kind]?.links[0][0] ?? '');
}

/** Whether the profile page has no link yet to the customer's own records of this kind. */
export function ownRecordsAsked(record: LinkedRecord, profile: readonly MenuEntry[]): boolean {
  const scopes = ['specific', 'container', 'all'];
  const routes = [...scopes.map((scope) => ownRecordsConfig(record, scope)?.route), OWN[record.kind]?.links[0][1]];
  return record.kind in OWN && !profile.some(({ route }) => routes.includes(route));
}

/** A record whose audience staff have changed. */
export interface AudienceAdjustment {
  id: string;
  required: string[];
  restricted: string[];
  adjustedRequired: boolean;
  adjustedRestricted: boolean;
}

/** Whether an address names a record, as a part of its own: the id "pass" does not stand in "/collections/passes". */
export const namesRecord = (route: string, id: string): boolean => route.split(/[/?&=]/).includes(id);

/** Links to a record follow its audience. Those to a customer's own records stay as they are, and with them every address that holds "my". */
export function adjustLinks(links: MenuEntry[], change: AudienceAdjustment): MenuEntry[] {
  for (const link of links) {
    if (!namesRecord(link.route, change.id) || link.route.includes('my')) continue;
    if (change.adjustedRestricted) link.restrictedGroups = change.restricted;
    if (change.adjustedRequired) link.requiredGroups = change.required;
  }
  return links;
}

import type { HomepageRule, ThemeRecord } from '../records/theme';

/** Where a user lands: by group, then by location, then as anyone signed in, then by device. `user` is null for a visitor. */
export function homeRoute(
  rules: HomepageRule[],
  homepage: string,
  user: { groups: string[]; activeLocation: string | null } | null,
  platforms: string[],
): string {
  const routeOf = (rule: HomepageRule | undefined, otherwise: string) => (rule ? (rule.route ?? '') : otherwise);
  const onThisDevice = rules.find((rule) => rule.platform && platforms.includes(rule.platform));
  if (!user) return routeOf(onThisDevice ?? rules.find((rule) => rule.mode === 'unauthenticated'), 'signin');
  const rule =
    rules.find((rule) => rule.group && user.groups.includes(rule.group)) ??
    rules.find((rule) => rule.location && rule.location === user.activeLocation) ??
    rules.find((rule) => rule.mode === 'authenticated' && !rule.group && !rule.location) ??
    onThisDevice;
  return routeOf(rule, homepage);
}

export const signupRule = (rules: HomepageRule[]): HomepageRule | null => rules.find((rule) => rule.mode === 'signup') ?? null;

/** What staff read before they delete a record that the app opens with; nothing for any other. */
export function homeWarning({ homepage, homepages }: Pick<ThemeRecord, 'homepage' | 'homepages'>, id: string | null): string {
  const isHome = !!id && [homepage, ...homepages.map(({ route }) => route)].some((route) => route?.split('/').includes(id));
  return isHome ? ' The app opens with it: choose another homepage first, or customers find nothing there.' : '';
}

/** Rules and messages may name a route with or without its slash. One at its end would make the router look for a record without a name. */
export const absolute = (route: string): string => `/${route.replace(/^\/|\/$/g, '')}`;

/** Where the app stands until it knows where its user lands. */
export const isStart = (address: string): boolean => address === '/' || address === '/home';

import { type HomepageRule, newHomepageRule } from '../records/theme';
import { absolute, homeRoute } from './home-route';

const rule = (route: string | null, differs: Partial<HomepageRule>): HomepageRule => ({
  ...newHomepageRule(),
  mode: 'authenticated',
  route,
  ...differs,
});
const wizard = rule('/wizard', { group: 'staff' });
const vip = rule('/vip', { group: 'vip' });
const north = rule('/north', { location: 'north' });
const everyone = rule('/all', {});
const android = rule('/android', { mode: 'platform', platform: 'android' });
const visitors = rule('/welcome', { mode: 'unauthenticated' });
const signup = rule('/hello', { mode: 'signup' });

const customer = { groups: [], activeLocation: 'north' };
const staff = { groups: ['vip', 'staff'], activeLocation: null };

describe('home route', () => {
  it.each([
    ['no rule', [], customer, '/home'],
    ['a group the user holds', [everyone, wizard], staff, '/wizard'],
    ['a group the user does not hold', [wizard], customer, '/home'],
    ['two groups: the first rule in the list', [wizard, vip], staff, '/wizard'],
    ['a location before the general rule', [everyone, north], customer, '/north'],
    ['a location for a user without one', [north], staff, '/home'],
    ['the general rule before the device', [android, everyone], customer, '/all'],
    ['the device', [visitors, signup, android], customer, '/android'],
    ['a visitor, by device first', [visitors, android], null, '/android'],
    ['a visitor', [signup, everyone, visitors], null, '/welcome'],
    ['a rule without a route', [rule(null, {}), everyone], customer, ''],
    ['a visitor without a rule', [everyone, signup], null, 'signin'],
  ])('%s', (_, rules, user, route) => expect(homeRoute(rules, '/home', user, ['android', 'mobile'])).toBe(route));

  it.each(['products', '/products', '/products/'])('opens "%s" as it is meant', (typed) => expect(absolute(typed)).toBe('/products'));

  it('reads rules stored without a platform', () => {
    const { platform: _, ...stored } = wizard;
    expect(homeRoute([stored as HomepageRule], '/home', staff, ['desktop'])).toBe('/wizard');
  });
});

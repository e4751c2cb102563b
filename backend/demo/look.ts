import { CUSTOM_PAGE } from '../../src/records/custom-page';
import { BUILT_IN_THEME, newMenuEntry, THEME, THEME_IMAGES, type MenuEntry } from '../../src/records/theme';
import { quickTheme } from '../../src/rules/quick-themes';
import { DRAWINGS, icon, logo } from './pictures';
import { add, type Seed } from './seed';

const GREEN = '#0f5c54';

const link = (title: string, route: string, icon: string, more: Partial<MenuEntry> = {}) => newMenuEntry({ title, route, icon, ...more });

const FEATURES = [
  link('Home', '/pages/welcome', 'home'),
  link('Shop', '/collections', 'basket', {
    dropdownPages: [
      link('Equipment', '/collections/equipment', 'fitness'),
      link('Food and drink', '/collections/food', 'nutrition'),
      link('Passes and gifts', '/collections/passes', 'gift'),
    ],
  }),
  link('Our studios', '/location', 'map'),
  link('Clubs', '/mygroupcollections', 'people'),
  link('House rules', '/pages/rules', 'list-box'),
];

const UTILITIES = [
  link('My orders', '/purchases', 'list-box', { authStates: ['authenticated'] }),
  link('Opening hours', '/hours', 'time'),
  link('Saved', '/saved', 'star', { authStates: ['authenticated'] }),
  link('Friends', '/profile/friends?mode=confirmed', 'people', { authStates: ['authenticated'] }),
];

const TABS = [
  link('Home', '/pages/welcome', 'home'),
  link('Shop', '/collections', 'basket'),
  link('Cart', '/checkout', 'cart'),
  link('Profile', '/profile', 'contact'),
];

/** The brand, the menus and the pages that stand on their own. */
export const seedLook: Seed = async ({ own }, files) => {
  const picture = (name: string, drawing: Buffer) => files.put(`branding/${name}`, drawing, 'image/svg+xml');
  const [navbarlogo, signinlogo, inappicon, studio] = await Promise.all([
    picture('navbarlogo', logo('#fff')),
    picture('signinlogo', logo('#fff')),
    picture('inappicon', icon(GREEN)),
    picture('studio', DRAWINGS.studio),
  ]);
  await own.replace(THEME_IMAGES.path, { images: { navbarlogo, signinlogo, inappicon } });
  await own.replace(THEME.path, {
    ...THEME.blank(),
    theme: {
      ...BUILT_IN_THEME,
      ...quickTheme('navfeature', GREEN, BUILT_IN_THEME),
      signinbackground: GREEN,
      itemfeature: GREEN,
      booleanshowtabbar: true,
    },
    pages: FEATURES,
    utilities: UTILITIES,
    tabs: TABS,
    homepage: '/pages/welcome',
  });
  await add(own, CUSTOM_PAGE, {
    welcome: {
      title: 'welcome',
      heading: 'Welcome',
      headingIcon: 'home',
      markdown: `![](${studio})

## Strong, steady, together

Small classes, good coaches and a shop with the things we train with ourselves.

- **Brunswick**: 418 Sydney Road
- **Richmond**: 152 Swan Street

Your first visit is free. Come ten minutes early and we show you around.`,
    },
    rules: {
      title: 'house rules',
      heading: 'House Rules',
      headingIcon: 'list-box',
      markdown: `1. Bring a towel and clean shoes.
2. Wipe the equipment after you have used it.
3. Put weights back where you found them.
4. Cancel a class four hours ahead, so that somebody else can take your place.`,
    },
  });
};

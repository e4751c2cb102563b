/*
 * Uploads the pictures of the brand and stores them, the theme and three menus. The menus are
 * constants built with link, and seedLook puts them into the theme record as pages, utilities and
 * tabs. Their routes are plain text that is not looked up here, which is why this can run before
 * the seeds that store the pages and forms they lead to.
 */
import { BUILT_IN_THEME, newHomepageRule, newMenuEntry, THEME, THEME_IMAGES, type MenuEntry } from '../../src/records/theme';
import { quickTheme } from '../../src/rules/quick-themes';
import { NEW_CLASS, TRAININGS } from './charts';
import { icon, logo } from './pictures';
import type { Seed } from './seed';

/**
 * Goes into the app icon, the sign-in background, itemfeature and the call of quickTheme, so one
 * change here reaches all four.
 */
const GREEN = '#0f5c54';

/**
 * newMenuEntry supplies what is not given, and more is spread last so that it wins. Inside this
 * function icon is the name of a symbol and hides the imported icon, which draws the app icon.
 */
const link = (title: string, route: string, icon: string, more: Partial<MenuEntry> = {}) => newMenuEntry({ title, route, icon, ...more });

/**
 * Conditions are set entry by entry: Rewards names none, while three of the four pages below it
 * ask for authenticated and the leaderboard does not. Many routes end in a record's id, so a
 * renamed record has to be renamed here: /forms/log leads to the form with the key log.
 */
const FEATURES = [
  link('Home', '/pages/welcome', 'home'),
  link('Shop', '/collections', 'basket', {
    dropdownPages: [
      link('Clothing', '/collections/clothing', 'shirt'),
      link('Equipment', '/collections/equipment', 'barbell'),
      link('Food and drink', '/collections/food', 'nutrition'),
      link('Passes and gifts', '/collections/passes', 'gift'),
      link('Recovery', '/collections/recovery', 'leaf'),
      link('Yoga and stillness', '/collections/yoga', 'flower'),
    ],
  }),
  link('Book', '/bookables', 'calendar', {
    dropdownPages: [
      link('One to one', '/groups/personal', 'person'),
      link('Classes', '/groups/classes', 'people'),
      link('Workshops', '/groups/events', 'ribbon'),
    ],
  }),
  link('Memberships', '/subscribables', 'infinite', {
    dropdownPages: [
      link('Training', '/subscribablegroups/training', 'fitness'),
      link('For your kitchen', '/subscribablegroups/home', 'nutrition'),
    ],
  }),
  link('Rewards', '/rewards', 'trophy', {
    dropdownPages: [
      link('Your shake card', '/rewards/bar', 'nutrition', { authStates: ['authenticated'] }),
      link('Collect a stamp', '/rewards/bar/scan', 'qr-scanner', { authStates: ['authenticated'] }),
      link('Who is ahead', '/rewards/miles/leaderboard', 'podium'),
      link('Badges', '/reward-badges', 'ribbon', { authStates: ['authenticated'] }),
    ],
  }),
  link('Forms', '/formcollections', 'list-box', {
    dropdownPages: [
      link('Health questionnaire', '/forms/health', 'medkit'),
      link('Training log', '/forms/log', 'fitness'),
      link('Something is broken', '/forms/broken', 'build'),
    ],
  }),
  link('Read and learn', '/contentcontainers', 'book'),
  link('Training notes', '/note-collection-groups', 'journal', {
    dropdownPages: [
      link('Goals', '/mynotes/goals', 'flag', { authStates: ['authenticated'] }),
      link('How it went', '/mynotes/diary', 'create', { authStates: ['authenticated'] }),
      link('From your coach', '/notes/coach', 'person', { authStates: ['authenticated'] }),
    ],
  }),
  link('Our studios', '/location', 'map'),
  link('Clubs', '/mygroupcollections', 'people'),
  link('Timed sessions', '/sequencegroups', 'timer'),
  link('Strength calculator', '/pages/strength', 'calculator'),
  link('House rules', '/pages/rules', 'list-box'),
];

/**
 * Entries about a person's own things ask for authenticated, and Sign in is their counterpart with
 * unauthenticated. Opening hours names no condition. The new class and Staff notices ask for the
 * group staff instead of a state.
 */
const UTILITIES = [
  link('Ask us', '/support', 'chatbubbles', { authStates: ['authenticated'] }),
  link('My orders', '/purchases', 'list-box', { authStates: ['authenticated'] }),
  link('My bookings', '/bookings', 'calendar', { authStates: ['authenticated'] }),
  link('My memberships', '/subscriptions', 'infinite', { authStates: ['authenticated'] }),
  link('My forms', '/myforms', 'list-box', { authStates: ['authenticated'] }),
  link('News', '/notifications', 'notifications', {
    authStates: ['authenticated'],
    dropdownPages: [link('My topics', '/mynotifications', 'megaphone')],
  }),
  link('My reminders', '/myreminders', 'alarm', {
    authStates: ['authenticated'],
    dropdownPages: [link('My recurring notes', '/myrecurringnotes', 'list')],
  }),
  link('Sign in', '/signin', 'log-in', { authStates: ['unauthenticated'] }),
  link('My progress', TRAININGS, 'stats', { authStates: ['authenticated'] }),
  link('My sessions', '/mysequencecompletions', 'timer', { authStates: ['authenticated'] }),
  link('My feedback', '/feedback', 'star-half', { authStates: ['authenticated'] }),
  link('Opening hours', '/hours', 'time'),
  link('Saved', '/saved', 'star', { authStates: ['authenticated'] }),
  link('Friends', '/profile/friends?mode=confirmed', 'people', { authStates: ['authenticated'] }),
  link('The new class', NEW_CLASS, 'trending-up', { requiredGroups: ['staff'] }),
  link('Staff notices', '/staffnotifications', 'notifications-circle', {
    requiredGroups: ['staff'],
    dropdownPages: [link('Topics for customers', '/notificationprograms/manager', 'megaphone')],
  }),
];

/**
 * Built separately from FEATURES, although Home, Shop and Book appear in both; a change of route
 * has to be made in each. The theme below sets booleanshowtabbar to go with them.
 */
const TABS = [
  link('Home', '/pages/welcome', 'home'),
  link('Shop', '/collections', 'basket'),
  link('Book', '/bookables', 'calendar'),
  link('Cart', '/checkout', 'cart'),
  link('Profile', '/profile', 'contact'),
];

/** The brand and the menus. */
export const seedLook: Seed = async ({ own }, files) => {
  // Resolves to what files.put returns, which is what the image record keeps. The names have no
  // extension, so the content type has to say that these are SVG.
  const picture = (name: string, drawing: Buffer) => files.put(`branding/${name}`, drawing, 'image/svg+xml');
  // Promise.all keeps the order of the calls, whichever upload ends first, so the three names have
  // to stay in the order of the list.
  const [navbarlogo, signinlogo, inappicon] = await Promise.all([
    picture('navbarlogo', logo('#fff')),
    picture('signinlogo', logo('#fff')),
    picture('inappicon', icon(GREEN)),
  ]);
  // Needs the finished uploads. The images have a record of their own, apart from the theme.
  await own.replace(THEME_IMAGES.path, { images: { navbarlogo, signinlogo, inappicon } });
  // Later spreads win: the blank record, then the built-in theme, then what quickTheme returns for
  // GREEN, then four single values. With BUILT_IN_THEME further down, its own values would replace
  // the green ones. The welcome page is given both as homepage and as a rule in homepages, so
  // change the two together.
  await own.replace(THEME.path, {
    ...THEME.blank(),
    theme: {
      ...BUILT_IN_THEME,
      ...quickTheme('navfeature', GREEN, BUILT_IN_THEME),
      signinbackground: GREEN,
      itemfeature: GREEN,
      booleanshowtabbar: true,
      selectproductdisplay: 'grid',
    },
    pages: FEATURES,
    utilities: UTILITIES,
    tabs: TABS,
    homepage: '/pages/welcome',
    homepages: [{ ...newHomepageRule(), route: '/pages/welcome' }],
  });
};

import { type AudienceLists, completed, type SettingsKind } from './kind';

export type ThemeVariables = { [Key in keyof typeof BUILT_IN_THEME]: VariableOf<Key> };

type VariableOf<Key> = Key extends `select${string}` ? 'list' | 'grid' : Key extends `boolean${string}` ? boolean : string;

/**
 * The look that every business starts with. A key's beginning tells how it is edited: "select" is list or grid, "boolean" a switch;
 * the others are colours, sizes in whole pixels, and the one font.
 */
export const BUILT_IN_THEME = {
  navbarbackground: '#f8f8f8',
  navbaricons: '#333333',
  navbarbottomborder: '#f8f8f8',
  sidemenunavbartitle: '#333333',
  headingbarbackground: '#f8f8f8',
  headingbarbottomborder: '#f8f8f8',
  headingbackground: '#f8f8f8',
  headingcontent: '#333333',
  headingbordercolor: '#333333',
  headingborderwidth: '1px',
  headingborderradius: '10px',
  utilitybackground: '#ffffff',
  sidemenubackground: '#ffffff',
  sidemenuicon: '#333333',
  sidemenuheading: '#333333',
  sidemenuinnerborder: '#cccccc',
  sidemenupadding: '5px',
  contentbackground: '#ffffff',
  loadingspinnercolor: '#333',
  itembackground: '#f8f8f8',
  itemheading: '#333',
  itemsubheading: '#666',
  itemborder: '#ccc',
  itemfeature: '#888',
  itemicon: '#888',
  itemborderradius: '6px',
  itempadding: '5px',
  itemmarginbottom: '5px',
  signinbackground: '#333',
  signinfeature: '#fff',
  signinnote: '#ddd',
  orderbuttonbackground: '#ccc',
  orderbuttontext: '#333',
  ordernotes: '#bbb',
  footerbuttonbackground: '#f8f8f8',
  footerbuttontext: '#333',
  rewardstamp: '#333',
  addfeedbackbutton: '#333',
  staffbutton: '#333',
  staffbuttonicon: '#fff',
  appprimary: '#333333',
  appprimarycontrast: '#ffffff',
  appsecondary: '#333333',
  appsecondarycontrast: '#ffffff',
  apptertiary: '#333333',
  apptertiarycontrast: '#ffffff',
  appdark: '#333333',
  appdarkcontrast: '#ffffff',
  appmedium: '#999999',
  appmediumcontrast: '#333333',
  applight: '#f8f8f8',
  applightcontrast: '#333333',
  fontname: 'Indie Flower',
  tabbarbackground: '#f8f8f8',
  tabbaricon: '#555',
  tabbariconfocus: '#333',
  selectbookabledisplay: 'list',
  selectproductcollectiondisplay: 'list',
  selectproductdisplay: 'list',
  selectsubscribabledisplay: 'list',
  selectcontentcontainerdisplay: 'list',
  selectcontentdisplay: 'list',
  selectrewarddisplay: 'list',
  booleansplitdisabled: false,
  booleansplittoggle: true,
  booleanfeaturemenuhidden: false,
  booleanutilitymenuhidden: false,
  booleanheadingbarhidden: false,
  booleanshowtabbar: false,
} as const;

/** As the font faces of the style sheet are called, odd spellings included. */
export const FONTS = [
  'Cabin Sketch',
  'Indie Flower',
  'Flamenco',
  'Playfair Display',
  'Raleway',
  'Satisfy',
  'Alagreya',
  'Capriola',
  'Cutive',
  'Delius',
  'Fauna',
  'Inika',
  'LifeSavers',
  'Mitr',
  'PermanantMarker',
  'PoorStory',
  'Saira',
  'Slabo',
  'Sodafione',
  'K2D',
] as const;

/** One link of a menu, the tab bar, the profile page or the staff links. */
export interface MenuEntry extends AudienceLists {
  title: string | null;
  /** Empty for an entry that only holds others. */
  route: string;
  icon: string;
  description: string | null;
  image: string | null;
  dropdownOpen: boolean;
  /** One level deep: entries in here hold none themselves. */
  dropdownPages: MenuEntry[];
  hideHeadingbar: boolean;
  useDefaultTabs: boolean;
  forceBack: boolean;
  forceMenu: boolean;
  screenshot: boolean;
}

/** A complete link; stored ones may hold as little as a title, a route and an icon. */
export const newMenuEntry = (known: Partial<MenuEntry> = {}): MenuEntry =>
  completed<MenuEntry>(
    {
      title: null,
      route: '/',
      icon: 'list-box',
      description: null,
      image: null,
      requiredGroups: [],
      restrictedGroups: [],
      platforms: [],
      authStates: [],
      availableAt: [],
      dropdownOpen: false,
      dropdownPages: [],
      hideHeadingbar: false,
      useDefaultTabs: false,
      forceBack: false,
      forceMenu: false,
      screenshot: false,
    },
    known,
  );

/** Sends some users to a route of their own when they go home. */
export interface HomepageRule {
  /** Null sends them to the start of the app. */
  route: string | null;
  mode: 'authenticated' | 'unauthenticated' | 'signup' | 'platform';
  group: string | null;
  location: string | null;
  platform: 'ios' | 'android' | 'desktop' | null;
}

export const newHomepageRule = (): HomepageRule => ({ route: '/', mode: 'unauthenticated', group: null, location: null, platform: null });

/** Leads the staff of a new business to the wizard, until they have finished it. */
export const WIZARD_RULE: HomepageRule = { ...newHomepageRule(), route: '/wizard', mode: 'authenticated', group: 'staff' };

export interface ThemeRecord {
  theme: ThemeVariables;
  /** The feature menu on the left and the utility menu on the right. */
  pages: MenuEntry[];
  utilities: MenuEntry[];
  tabs: MenuEntry[];
  /** Where signed-in users land when no rule applies. */
  homepage: string;
  homepages: HomepageRule[];
  /** The first screen waits for the custom pages. */
  preloadPages: boolean;
  appstoreScreenshots: MenuEntry[];
}

export const THEME: SettingsKind<ThemeRecord> = {
  path: 'theme/theme',
  blank: () => ({
    theme: { ...BUILT_IN_THEME },
    pages: [],
    utilities: [],
    tabs: [],
    homepage: '/checkout',
    homepages: [],
    preloadPages: false,
    appstoreScreenshots: [],
  }),
};

/** Addresses of the brand's pictures; while one is being edited, its data address. */
export interface ThemeImages {
  images: { navbarlogo: string | null; signinlogo: string | null; inappicon: string | null };
}

export const THEME_IMAGES: SettingsKind<ThemeImages> = {
  path: 'theme/images',
  blank: () => ({ images: { navbarlogo: '', signinlogo: '', inappicon: '' } }),
};

/** Colours that the setup wizard suggests. */
export const THEME_PALETTE: SettingsKind<{ colors: string[] }> = { path: 'theme/palette', blank: () => ({ colors: [] }) };

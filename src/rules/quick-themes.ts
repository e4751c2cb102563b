import { BUILT_IN_THEME, type ThemeVariables } from '../records/theme';
import { darken, isDark, lighten } from './colours';

/** One colour and what goes with it: text on it, a shade towards that text, and a tint away from it. */
interface Colours {
  focus: string;
  contrast: string;
  shade: string;
  tint: string;
}

const coloursOf = (focus: string): Colours =>
  isDark(focus)
    ? { focus, contrast: '#ffffff', shade: lighten(focus, 0.5), tint: darken(focus, 0.3) }
    : { focus, contrast: '#000000', shade: darken(focus, 0.3), tint: lighten(focus, 0.5) };

/** A coloured navigation bar over white content; the other themes differ from it. */
const colouredBar = ({ focus, contrast }: Colours) => ({
  navbarbackground: focus,
  navbaricons: contrast,
  navbarbottomborder: focus,
  sidemenunavbartitle: contrast,
  headingbarbackground: '#f8f8f8',
  headingbarbottomborder: '#cccccc',
  headingbackground: focus,
  headingcontent: contrast,
  headingbordercolor: focus,
  headingborderwidth: '1px',
  headingborderradius: '10px',
  utilitybackground: '#ffffff',
  sidemenubackground: '#ffffff',
  sidemenuicon: focus,
  sidemenuheading: '#333333',
  sidemenuinnerborder: '#cccccc',
  sidemenupadding: '5px',
  contentbackground: '#ffffff',
  loadingspinnercolor: '#333333',
  itembackground: '#f8f8f8',
  itemheading: '#333',
  itemsubheading: '#666',
  itemborder: '#d1d1d1',
  itemfeature: '#888',
  itemicon: '#888',
  itemborderradius: '14px',
  itempadding: '0px',
  itemmarginbottom: '5px',
  signinbackground: focus,
  signinfeature: contrast,
  signinnote: contrast,
  orderbuttonbackground: focus,
  orderbuttontext: contrast,
  ordernotes: '#cccccc',
  footerbuttonbackground: focus,
  footerbuttontext: contrast,
  rewardstamp: focus,
  addfeedbackbutton: focus,
  staffbutton: focus,
  staffbuttonicon: contrast,
  appprimary: focus,
  appprimarycontrast: contrast,
  appsecondary: focus,
  appsecondarycontrast: contrast,
  apptertiary: focus,
  apptertiarycontrast: contrast,
  appdark: '#222428',
  appdarkcontrast: '#ffffff',
  appmedium: '#bbbbbb',
  appmediumcontrast: '#333333',
  applight: '#f8f8f8',
  applightcontrast: '#333333',
  fontname: 'K2D',
  tabbarbackground: '#f8f8f8',
  tabbaricon: '#555',
  tabbariconfocus: '#333',
});

const QUICK_THEMES: Record<string, (colours: Colours) => Partial<ThemeVariables>> = {
  navfeature: () => ({}),
  headerfeature: ({ focus }) => ({
    headingbarbackground: focus,
    headingbarbottomborder: focus,
    itemborder: '#ccc',
    itemborderradius: '6px',
    itempadding: '5px',
  }),
  solid: ({ focus, contrast, shade }) => ({
    headingbarbackground: focus,
    headingbarbottomborder: focus,
    headingbackground: shade,
    headingbordercolor: shade,
    sidemenuicon: '#333333',
    sidemenuinnerborder: shade,
    contentbackground: focus,
    loadingspinnercolor: contrast,
    itembackground: shade,
    itemheading: contrast,
    itemsubheading: contrast,
    itemborder: focus,
    itemfeature: contrast,
    itemicon: focus,
    itempadding: '4px',
    ordernotes: focus,
    rewardstamp: contrast,
    addfeedbackbutton: contrast,
    staffbutton: contrast,
    staffbuttonicon: focus,
  }),
  focusgrey: ({ focus, tint }) => ({
    navbarbackground: '#f8f8f8',
    navbaricons: focus,
    navbarbottomborder: '#f8f8f8',
    sidemenunavbartitle: focus,
    headingbarbottomborder: '#f8f8f8',
    headingbackground: '#f8f8f8',
    headingcontent: focus,
    headingbordercolor: '#f8f8f8',
    contentbackground: '#f8f8f8',
    itemheading: focus,
    itemsubheading: '#cccccc',
    itemborder: '#e4e4e4',
    itemfeature: focus,
    itemicon: tint,
    itemborderradius: '10px',
    itempadding: '8px',
    signinbackground: '#f8f8f8',
    signinfeature: focus,
    signinnote: focus,
  }),
};

/** A whole look made from one colour; lists become lists and switches stay as they are. Null for a name that is no quick theme. */
export function quickTheme(name: string, focus: string, current: ThemeVariables): ThemeVariables | null {
  if (!Object.hasOwn(QUICK_THEMES, name)) return null;
  const colours = coloursOf(focus);
  const switches = Object.entries(current).filter(([key]) => key.startsWith('boolean'));
  return { ...BUILT_IN_THEME, ...Object.fromEntries(switches), ...colouredBar(colours), ...QUICK_THEMES[name](colours) };
}

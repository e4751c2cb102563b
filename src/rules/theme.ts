import { BUILT_IN_THEME, type MenuEntry, type ThemeVariables } from '../records/theme';
import { channels, contrast, darken, isColour, lighten, readable } from './colours';

type Key = keyof ThemeVariables;

const PALETTE = ['primary', 'secondary', 'tertiary', 'dark', 'medium', 'light'] as const;

/** Keys whose property has another name. */
const RENAMED: Partial<Record<Key, string>> = { itemheading: 'itemheader', itemsubheading: 'itemsubheader' };

/** Stored variables made whole: what is missing, or no colour where one belongs, is as built in. */
export function completeTheme(stored: Partial<ThemeVariables> | null | undefined): ThemeVariables {
  const theme: Record<string, unknown> = { ...BUILT_IN_THEME };
  for (const [key, value] of Object.entries(stored ?? {})) {
    if (value !== null && value !== undefined && (!isColour(theme[key]) || isColour(value))) theme[key] = value;
  }
  return theme as ThemeVariables;
}

function propertiesOf(theme: ThemeVariables): [name: string, value: string][] {
  const properties: [string, string][] = [['navbarctrlbtn', darken(theme.navbarbackground, 0.3)]];
  for (const key of Object.keys(BUILT_IN_THEME) as Key[]) {
    if (!/^(app|select|boolean)/.test(key)) properties.push([RENAMED[key] ?? key, String(theme[key])]);
  }
  for (const name of PALETTE) {
    const colour = theme[`app${name}`];
    const text = theme[`app${name}contrast`];
    properties.push(
      [`ion-color-${name}`, colour],
      [`ion-color-${name}-rgb`, channels(colour)],
      [`ion-color-${name}-contrast`, text],
      [`ion-color-${name}-contrast-rgb`, channels(text)],
      [`ion-color-${name}-shade`, darken(colour, 0.1)],
      [`ion-color-${name}-tint`, lighten(colour, 0.1)],
    );
  }
  return properties.map(([name, value]) => [`--${name}`, value]);
}

/** The declarations that give the document root its colours, sizes and font. */
export const themeStyle = (variables: Partial<ThemeVariables>): string =>
  propertiesOf(completeTheme(variables))
    .map(([name, value]) => `${name}: ${value};\n`)
    .join('');

/** What stands on which ground, and the contrast that it needs: 3 is enough for marks. */
const GROUNDS: [ground: Key, texts: Key[], needed: number][] = [
  ['itembackground', ['itemheading', 'itemsubheading'], 4.5],
  ['itembackground', ['itemfeature', 'rewardstamp'], 3],
  ['navbarbackground', ['navbaricons', 'sidemenunavbartitle'], 4.5],
  ['headingbackground', ['headingcontent'], 4.5],
  ['sidemenubackground', ['sidemenuicon', 'sidemenuheading'], 4.5],
  ['tabbarbackground', ['tabbaricon', 'tabbariconfocus'], 4.5],
  ['signinbackground', ['signinfeature', 'signinnote'], 4.5],
  ['orderbuttonbackground', ['orderbuttontext'], 4.5],
  ...PALETTE.map((name): [Key, Key[], number] => [`app${name}`, [`app${name}contrast`], 4.5]),
];

/**
 * What the body draws otherwise than the root says, so that every text can be read; null where it draws the same. All that has the colour
 * of a ground changes with it.
 */
export function readableStyle(variables: Partial<ThemeVariables>): [name: string, value: string | null][] {
  const theme = completeTheme(variables);
  const drawn: Record<string, unknown> = { ...theme };
  for (const [ground, texts, needed] of GROUNDS) {
    for (const text of texts) {
      const before = drawn[ground];
      const [colour, below] = readable(String(drawn[text]), String(before), needed);
      for (const key of Object.keys(drawn)) if (drawn[key] === before) drawn[key] = below;
      drawn[text] = colour;
    }
  }
  const plain = propertiesOf(theme);
  return propertiesOf(drawn as ThemeVariables).map(([name, value], place) => [name, value === plain[place][1] ? null : value]);
}

/** Whether icons on cards can hardly be seen; they then take the colour of the headings. */
export function hasFaintIcons(variables: Partial<ThemeVariables>): boolean {
  const { itemicon: icon, itembackground: card } = completeTheme(variables);
  return contrast(icon, card) < 2;
}

/** Whether a ground is too light for a white logo, which then gets an edge. */
export const isPale = (variables: Partial<ThemeVariables>, ground: 'navbarbackground' | 'signinbackground'): boolean =>
  contrast(completeTheme(variables)[ground], '#ffffff') < 3;

/** Every link of the two menus, those of the first before those of the second and each menu's dropdowns after its own entries. */
export const flatMenu = (features: MenuEntry[], utilities: MenuEntry[]): MenuEntry[] =>
  [features, utilities].flatMap((menu) => [...menu, ...menu.flatMap((entry) => entry.dropdownPages ?? [])]);

/** Columns of twelve that a picture takes in a grid, on wide screens. Open side menus leave less room. */
export const gridSpan = (size: string, menusClosed: boolean): number | null =>
  size === 'lg' || size === 'xl' ? (menusClosed ? 2 : 4) : null;

export function signinSpan(size: string, menusClosed: boolean): number | null {
  if (size === 'lg') return menusClosed ? 4 : 9;
  if (size === 'xl') return menusClosed ? 3 : 7;
  return null;
}

/** How a value of the theme is chosen: one of its variables, a picture of the brand, or the colour of a whole look. */
export type ThemeValueKind = 'Color' | 'Value' | 'Select' | 'Boolean' | 'Font' | 'Image' | 'Theme';

const KINDS = [
  { type: 'Color', icon: 'color-palette', fits: (value: string) => value.includes('#') },
  { type: 'Value', icon: 'apps', fits: (value: string) => value.includes('px') },
  { type: 'Select', icon: 'options', fits: (_value: string, key: string) => key.includes('select') },
  { type: 'Boolean', icon: 'power', fits: (_value: string, key: string) => key.includes('boolean') },
] as const;
const FONT = { type: 'Font', icon: 'clipboard' } as const;

/** Businesses may have stored variables that the app doesn't know, so the value speaks before the name. */
export const variableKind = (value: unknown, key: string): { type: ThemeValueKind; icon: string } =>
  KINDS.find(({ fits }) => fits(String(value), key)) ?? FONT;

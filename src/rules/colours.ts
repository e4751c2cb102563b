import Color from 'color';

export const isColour = (text: unknown): text is string => typeof text === 'string' && /^#([\da-f]{3}|[\da-f]{6})$/i.test(text);

/** Ratios change the lightness, so 0.3 leaves seven tenths of it. */
export const darken = (colour: string, ratio: number): string => Color(colour).darken(ratio).hex();
export const lighten = (colour: string, ratio: number): string => Color(colour).lighten(ratio).hex();

export const channels = (colour: string): string => Color(colour).rgb().array().join(',');

/** Whether white stands out on it. The library weighs the channels differently and calls a strong green light. */
export function isDark(colour: string): boolean {
  const [red, green, blue] = Color(colour).rgb().array();
  return (299 * red + 587 * green + 114 * blue) / 1000 < 128;
}

/** From 1 to 21; small text is readable from 4.5. */
export const contrast = (text: string, ground: string): number => Color(text).contrast(Color(ground));

export const isLighter = (colour: string, than: string): boolean => Color(colour).luminosity() > Color(than).luminosity();

/** Hue from 0 to 360, saturation and brightness from 0 to 100. */
export type Hsv = [hue: number, saturation: number, brightness: number];
export const toHsv = (colour: string): Hsv => Color(colour).hsv().array() as Hsv;
export const fromHsv = (parts: Hsv): string => Color.hsv(parts).hex();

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

const between = (one: string, other: string): string[] =>
  [0.1, 0.2, 0.4, 0.6, 0.8, 1].map((part) => Color(one).mix(Color(other), part).hex());

/**
 * A text and its ground with the contrast that the text needs. The text moves away from the ground, and where white, or black, just misses
 * it, the ground moves too. Where that is far from enough the text takes the other side.
 */
export function readable(text: string, ground: string, needed: number): [text: string, ground: string] {
  if (contrast(text, ground) >= needed) return [text, ground];
  const lighter = Color(text).luminosity() > Color(ground).luminosity();
  const [end, other] = lighter ? ['#ffffff', '#000000'] : ['#000000', '#ffffff'];
  const moved = between(text, end).find((colour) => contrast(colour, ground) >= needed);
  if (moved) return [moved, ground];
  if (contrast(end, ground) < 0.85 * needed) return [other, ground];
  return [end, between(ground, other).find((colour) => contrast(end, colour) >= needed)!];
}

/** Hue from 0 to 360, saturation and brightness from 0 to 100. */
export type Hsv = [hue: number, saturation: number, brightness: number];
export const toHsv = (colour: string): Hsv => Color(colour).hsv().array() as Hsv;
export const fromHsv = (parts: Hsv): string => Color.hsv(parts).hex();

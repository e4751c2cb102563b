export type Cell = string | number | boolean | Date | null | undefined;

/** What a cell shows, in a table as in a file. */
export const cellText = (value: Cell): string => (value instanceof Date ? value.toISOString() : String(value ?? ''));

const NUMBER = /^-?\d+(\.\d+)?$/;
/** Spreadsheets run a cell that begins like this, and some overlook blanks before it. */
const FORMULA = /^\s*[=+\-@\uff1d\uff0b\uff0d\uff20]/;

/** Texts and lists of them come from outside, so an apostrophe keeps them texts. A number stays one, also after it was edited as a text. */
function field(value: Cell): string {
  const text = cellText(value);
  const harmless = typeof value !== 'number' && FORMULA.test(text) && !NUMBER.test(text) ? `'${text}` : text;
  return /[",;\t\r\n]/.test(harmless) ? `"${harmless.replaceAll('"', '""')}"` : harmless;
}

/** The text of a CSV file: a header line, then the rows. */
export const csv = (header: readonly Cell[], rows: readonly (readonly Cell[])[]): string =>
  [header, ...rows].map((row) => row.map(field).join(',')).join('\r\n');

/** The beginning of a text whose length a customer decides. */
export const brief = (text: string, most = 100): string => (text.length > most ? `${text.slice(0, most).trimEnd()}…` : text);

export interface Glance {
  lines: string[];
  /** Entries that are not shown. */
  more: number;
}

/** The first entries of a record that a customer may have filled without end, in few enough lines to take in at a glance. */
export function glance<T>(entries: readonly T[], linesOf: (entry: T) => string[], most = 10): Glance {
  const lines: string[] = [];
  let shown = 0;
  while (shown < entries.length && lines.length < most) {
    const own = linesOf(entries[shown++]);
    const room = most - lines.length;
    lines.push(...own.slice(0, room).map((line) => brief(line)));
    if (own.length > room) lines.push('…');
  }
  return { lines, more: entries.length - shown };
}

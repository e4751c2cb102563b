import { LOG_TYPES, type LogEntry } from '../records/session-log';

/** Lines may quote whole answers of a server; their beginning tells enough. */
const LONGEST_LINE = 2_000;
/** A document holds a mebibyte. */
const ROOM = 900_000;
/** Time, type and the names of the fields. */
const AROUND = 80;

/** What was handed to the console, as one line. */
export const logText = (parts: readonly unknown[]): string => parts.map(textOf).join(',').slice(0, LONGEST_LINE);

/** As a list would write it; some objects have no text at all. */
function textOf(part: unknown): string {
  // What a server refuses comes as such an object, its reason in the answer.
  const { message, error } = Object(part) as { message?: unknown; error?: { message?: unknown } | null };
  if (typeof message === 'string' && !(part instanceof Error)) return [message, error?.message].filter(Boolean).join(' - ');
  try {
    return [part].join();
  } catch {
    return `[${typeof part}]`;
  }
}

/** Oldest first; entries of one moment stand in the order of their types. */
export const inOrder = (entries: readonly LogEntry[]): LogEntry[] =>
  [...entries].sort(
    (one, other) => one.time.getTime() - other.time.getTime() || LOG_TYPES.indexOf(one.type) - LOG_TYPES.indexOf(other.type),
  );

/** After a long run the newest entries, as many as one document holds. */
export function newestThatFit(entries: readonly LogEntry[]): LogEntry[] {
  const size = ({ log }: LogEntry) => new TextEncoder().encode(log).length + AROUND;
  let [first, room] = [entries.length, ROOM];
  while (first > 0 && (room -= size(entries[first - 1])) >= 0) first--;
  return entries.slice(first);
}

import { DatabaseError } from './types';

/** The start of every document's full name in a project's database. */
function root(project: string): string {
  return `projects/${project}/databases/(default)/documents`;
}

export function toName(project: string, path: string): string {
  return path ? `${root(project)}/${path}` : root(project);
}

/** The path of a full name: empty for the database itself. Refuses other databases and names that lead nowhere. */
export function toPath(project: string, name: string): string {
  const start = root(project);
  if (name === start) return '';
  if (typeof name !== 'string' || !name.startsWith(start + '/'))
    throw new DatabaseError('INVALID_ARGUMENT', 'The name is of another database.');
  const path = name.slice(start.length + 1);
  checkPath(path);
  return path;
}

/** The disk's keys end at 1,978 bytes; no path of the app comes near. */
const LONGEST = 600;

function checkPath(path: string): void {
  if (path.length > LONGEST) throw new DatabaseError('INVALID_ARGUMENT', `A path has at most ${LONGEST} characters.`);
  // Half a surrogate pair has no bytes of its own, and the disk's keys end at some control characters: two such paths would become one.
  if (/[\p{Surrogate}\p{Cc}]/u.test(path)) throw new DatabaseError('INVALID_ARGUMENT', 'The path is no valid text.');
  for (const part of path.split('/')) {
    if (part === '' || part === '.' || part === '..' || /^__.*__$/s.test(part)) {
      throw new DatabaseError('INVALID_ARGUMENT', `"${part}" cannot be part of a path.`);
    }
  }
}

/** Documents stand at every second part of a path. */
export function toDocumentPath(project: string, name: string): string {
  const path = toPath(project, name);
  if (path === '' || path.split('/').length % 2) throw new DatabaseError('INVALID_ARGUMENT', `"${path}" is no document.`);
  return path;
}

/** "users/anna/cart/1" is in "users/anna/cart"; a collection's parent is a document, or empty. */
export function parentOf(path: string): string {
  return path.slice(0, Math.max(0, path.lastIndexOf('/')));
}

export function idOf(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1);
}

/** By code point, as UTF-8 bytes sort. JavaScript's own order puts an emoji before some plain letters. */
export const compareText = (a: string, b: string): number => compareUnits(a, b, (unit) => unit);

/** Part by part, so that "a/z" comes before "a b/c". */
export const comparePaths = (a: string, b: string): number => compareUnits(a, b, (unit) => (unit === SLASH ? -1 : unit));

const SLASH = '/'.charCodeAt(0);

/** So many letters are compared at once where they are the same. */
const BLOCK = 1000;

function compareUnits(a: string, b: string, rank: (unit: number) => number): number {
  const length = Math.min(a.length, b.length);
  let i = 0;
  while (i + BLOCK <= length && a.slice(i, i + BLOCK) === b.slice(i, i + BLOCK)) i += BLOCK;
  for (; i < length; i++) {
    const x = a.charCodeAt(i);
    const y = b.charCodeAt(i);
    if (x !== y) return isSurrogate(x) === isSurrogate(y) ? rank(x) - rank(y) : isSurrogate(x) ? 1 : -1;
  }
  return a.length - b.length;
}

const isSurrogate = (unit: number) => unit >= 0xd800 && unit <= 0xdfff;

/** "a.`odd.key`" is ["a", "odd.key"]. */
export function parseField(text: string): string[] {
  if (text.length > 1500) throw new DatabaseError('INVALID_ARGUMENT', 'The name of a field is too long.');
  const parts: string[] = [];
  let read = 0;
  for (const [match, quoted, plain] of text.matchAll(/(?:^|\.)(?:`((?:[^`\\]|\\.)+)`|([^.`]+))/gs)) {
    parts.push(plain ?? quoted.replace(/\\(.)/gs, '$1'));
    read += match.length;
  }
  if (!read || read !== text.length) throw new DatabaseError('INVALID_ARGUMENT', `"${text}" names no field.`);
  if (parts.length > 20) throw new DatabaseError('INVALID_ARGUMENT', 'A document holds at most 20 levels.');
  return parts;
}

export function formatField(parts: string[]): string {
  return parts.map((part) => (/^[a-z_][a-z_0-9]*$/i.test(part) ? part : `\`${part.replace(/[\\`]/g, '\\$&')}\``)).join('.');
}

/** Versions are microseconds; the protocol writes them as time with nine decimals, which sorts like the number. */
export function toTime(version: number): string {
  const micros = String(version % 1e6).padStart(6, '0');
  return `${new Date(Math.floor(version / 1000)).toISOString().slice(0, 19)}.${micros}000Z`;
}

export function fromTime(time: string): number {
  const seconds = Date.parse(`${time.slice(0, 19)}Z`) / 1000;
  const version = seconds * 1e6 + Number(time.slice(20, -1).padEnd(9, '0').slice(0, 6));
  if (!Number.isSafeInteger(version)) throw new DatabaseError('INVALID_ARGUMENT', 'The time cannot be read.');
  return version;
}

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

/** An automatic document id, in the form the SDK gives. */
export function newId(): string {
  // Bytes from 248 on would favour the first letters.
  const bytes = [...crypto.getRandomValues(new Uint8Array(40))].filter((byte) => byte < 248);
  return bytes.length < 20
    ? newId()
    : bytes
        .slice(0, 20)
        .map((byte) => LETTERS[byte % 62])
        .join('');
}

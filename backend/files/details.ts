import { HttpError } from '../http';

/** What a client may say about a file; the headers are sent with it. */
export interface Details {
  contentType: string;
  headers: Partial<Record<keyof typeof HEADERS, string>>;
  /** The client's own notes. */
  metadata: Record<string, string>;
}

export const HEADERS = {
  cacheControl: 'Cache-Control',
  contentDisposition: 'Content-Disposition',
  contentEncoding: 'Content-Encoding',
  contentLanguage: 'Content-Language',
} as const;

export const UNKNOWN_TYPE = 'application/octet-stream';
/** One type and its parameters. Browsers read a list of types too, which could pass a page off as a picture. */
const TYPE = /^[\w.+-]+\/[\w.+-]+(\s*;\s*[\w-]+=("[\w .:/+-]*"|[\w.:/+-]+))*$/;
/** As a hosted store has it. */
const LONGEST_NOTES = 8000;
const HEADER = /^[\x20-\x7e]{1,500}$/;

export const blankDetails = (contentType: string): Details => ({
  contentType: TYPE.test(contentType) ? contentType : UNKNOWN_TYPE,
  headers: {},
  metadata: {},
});

/** Applies the client's words to what is known; null takes a field away. */
export function changeDetails(known: Details, change: Record<string, unknown>): Details {
  const { contentType = known.contentType, metadata = {} } = change;
  const headers = Object.entries(change).filter(([name]) => Object.hasOwn(HEADERS, name));
  const notes = metadata === null ? {} : withoutNulls({ ...known.metadata, ...(metadata as object) });
  if (JSON.stringify(notes).length > LONGEST_NOTES) throw new HttpError(400, 'There are too many notes on this file.');
  const bad = headers.find(([, value]) => value !== null && !(typeof value === 'string' && HEADER.test(value)));
  if (bad) throw new HttpError(400, `"${bad[0]}" cannot be stored.`);
  return {
    contentType: blankDetails(String(contentType)).contentType,
    headers: withoutNulls({ ...known.headers, ...Object.fromEntries(headers) }),
    metadata: notes,
  };
}

const withoutNulls = (values: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(Object.entries(values).flatMap(([name, value]) => (value === null ? [] : [[name, String(value)]])));

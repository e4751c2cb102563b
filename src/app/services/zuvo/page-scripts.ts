import { isBlock } from '../../../records/kind';
import { changesOf } from '../../../rules/same';
import { toMarkup } from '../markdown';

const ACTING = 'script, noscript, iframe[srcdoc]'; // what stands in "noscript" is read in another way here than on a page
/** As the browser reads it; the iPhones that stay with Safari 16 have no `URL.canParse`. */
const protocolOf = (href: string): string => Object.assign(document.createElement('a'), { href }).protocol;
/** An animation has several values. An icon runs what stands in its drawing if "sanitize" is off. */
const isCode = ({ name, value }: Attr): boolean =>
  /^(on|sanitize$)/i.test(name) || value.split(';').some((part) => protocolOf(part) === 'javascript:');

/** Markup without what could act; what holds nothing of the kind stays as it was written. */
function cleaned(text: string): string {
  if (!text.includes('<')) return text;
  const markup = document.createElement('template'); // nothing in it runs
  markup.innerHTML = text;
  const acting = [...markup.content.querySelectorAll(ACTING)];
  const handlers = [...markup.content.querySelectorAll('*')].flatMap((element) =>
    [...element.attributes].filter(isCode).map((attribute) => [element, attribute] as const),
  );
  if (!acting.length && !handlers.length) return text;
  for (const element of acting) element.remove();
  for (const [element, { name }] of handlers) element.removeAttribute(name);
  return markup.innerHTML;
}

/** The same for a text with Markdown, which has links of its own and can take markup apart: it has to be harmless as it will be drawn. */
function inert(text: string): string {
  const harmless = cleaned(text);
  const drawn = toMarkup(harmless);
  const safe = cleaned(drawn);
  return safe === drawn ? harmless : inert(safe);
}

/** A record without the scripts of its pages and texts; what holds none stays as it was. */
export function withoutScripts<T>(record: T): T {
  const clean = (value: unknown, field = ''): unknown => {
    if (field === 'scripts' && Array.isArray(value)) return [];
    if (typeof value === 'string') return inert(value);
    if (Array.isArray(value)) return value.map((each) => clean(each));
    if (isBlock(value)) return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, clean(each, name)]));
    return value;
  };
  return clean(record) as T;
}

/** The names of the fields that hold any. */
export const scriptedFields = (record: object): string[] => Object.keys(changesOf(record, withoutScripts(record)));

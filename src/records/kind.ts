import type { HelpTopic } from './maker-app';
import type { Stored } from './stored';

/** Who may see a record. An empty list sets no condition. */
export interface Audience {
  platforms: string[];
  authStates: string[];
  availableAt: string[];
  requiredGroups: string[];
  restrictedGroups: string[];
  /** What the record's own screen says when it is not for this user, and where that card leads. */
  restrictedMessage: string | null;
  restrictedRoute: string | null;
}

/** The part of an audience that decides; links have only this. */
export type AudienceLists = Omit<Audience, 'restrictedMessage' | 'restrictedRoute'>;

/** The same as records hold it: a list may be missing, and what is offered at one location names it without a list. */
export type StoredAudience = { [List in keyof AudienceLists]?: string[] | null | (List extends 'availableAt' ? string : never) };

export const PLATFORMS = ['android', 'ios', 'desktop', 'mobile', 'tablet', 'ipad'] as const;
export const AUTH_STATES = ['authenticated', 'unauthenticated'] as const;

export const blankAudience = (): Audience => ({
  platforms: [],
  authStates: [],
  availableAt: [],
  requiredGroups: [],
  restrictedGroups: [],
  restrictedMessage: null,
  restrictedRoute: null,
});

/** What a container shows while it holds nothing for this user. */
export interface NoneTexts {
  noneMessage: string | null;
  noneRoute: string | null;
}

/** One kind of record: where it is stored, what it is called, and the addresses of its staff screens. */
export interface RecordKind<T extends Stored> {
  path: string;
  /** As it stands in a question: "Add sequence group?". Titles raise its first letters. */
  noun: string;
  /** The field that names a record in lists. */
  title: keyof T & string;
  /** Address of the staff list; an editor returns there. */
  list: string;
  /** Address of the editor, followed by an id or "add". */
  editor: string;
  /** Topic of the lessons that the help button opens. */
  help?: HelpTopic;
  /** The name under which the record is published to the maker's library. */
  asset?: string;
  /** Fields that stay with the business when the record is published. */
  unpublished?: readonly (keyof T & string)[];
  /** A new record with every field: null or an empty list where nothing is known yet. */
  blank(): T;
}

/** What lists call a record: the text in its kind's title field. */
export const titleOf = (record: object, { title }: { title: string }): string => String(Reflect.get(record, title) ?? '');

/** A document that exists once, such as the theme or the checkout settings. */
export interface SettingsKind<T> {
  path: string;
  blank(): T;
}

/** Fields of their own inside a record: no list and no time. */
export const isBlock = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date);

/**
 * A stored record laid over the blank one, the way to read what customers and other apps have written: fields that are missing, or hold a list, a
 * block or something plain where another of these belongs, are filled.
 */
export function completed<T extends object>(blank: T, stored: Partial<T> | null | undefined): T {
  const record = { ...blank, ...stored } as Record<string, unknown>;
  for (const [field, value] of Object.entries(blank)) {
    const found = record[field];
    if (Array.isArray(value) && !Array.isArray(found)) record[field] = value;
    if (isBlock(value)) record[field] = completed(value, isBlock(found) ? found : null);
    if (['string', 'number', 'boolean'].includes(typeof value) && (Array.isArray(found) || isBlock(found))) record[field] = value;
  }
  return record as T;
}

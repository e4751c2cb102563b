/** People store these themselves, so each may be anything. */
interface Named {
  firstName?: unknown;
  lastName?: unknown;
}

/** A person's name as it is stored, mostly in small letters. What is no text is passed over. */
export const personName = ({ firstName, lastName }: Named): string =>
  [firstName, lastName].filter((name) => name && typeof name === 'string').join(' ');

/** What begins with one "/" is a page of the app, whatever stands behind it; with two it would be another host. */
export const isRoute = (address: string): boolean => /^\/(?![/\\])/.test(address);

/** The first address of the web in a text, without the bracket or the mark that ends its sentence. */
const webAddressIn = (text: string): string | null =>
  /https?:\/\/(?:\([^\s()]*\)|[^\s()<>"])+/i.exec(text)?.[0].replace(/[.,;:!?]+$/, '') ?? null;

/** Where a tap on a message leads. */
export const linkIn = (text: string): string | null => (isRoute(text) ? text : webAddressIn(text));

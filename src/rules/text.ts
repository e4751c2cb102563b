export const capitalized = (text: string | null): string => (text ? text.charAt(0).toUpperCase() + text.slice(1) : '');

/** Words without the blanks that nobody sees: around them, and the second of two. */
export const tidy = (typed: string): string => typed.trim().replace(/\s+/g, ' ');

/** The words of a text in Markdown, without the signs and the markup around them. */
export const plainText = (markdown: string | null): string =>
  (markdown ?? '')
    .replace(/<\/?[a-z][^>]*>/gi, ' ')
    .replace(/!\[[^\]]*\]\([^)]*\)/g, '')
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/^ *(#{1,6}|>) +/gm, '')
    .replace(/(?<!\w)(\*\*|__|~~|[*_`])(?=\S)(.*?\S)\1(?!\w)/g, '$2');

export const capitalized = (text: string | null): string => (text ? text.charAt(0).toUpperCase() + text.slice(1) : '');

/** The words of a text in Markdown, without the signs and the markup around them. */
export const plainText = (markdown: string | null): string =>
  (markdown ?? '')
    .replace(/<\/?[a-z][^>]*>/gi, ' ')
    .replace(/!\[[^\]]*\]\([^)]*\)/g, '')
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/^ *(#{1,6}|>) +/gm, '')
    .replace(/(?<!\w)(\*\*|__|~~|[*_`])(?=\S)(.*?\S)\1(?!\w)/g, '$2');

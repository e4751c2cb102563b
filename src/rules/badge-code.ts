import { escaped } from './markup';

/** A badge for the business's own website. Empty without a place to lead to. */
export const badgeCode = (link: string | null, image: string): string =>
  link ? `<a href="${escaped(link)}"><img src="${escaped(image)}"></a>` : '';

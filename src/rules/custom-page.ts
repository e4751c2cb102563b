import type { CustomPage } from '../records/custom-page';

const styleOf = ({ styles }: CustomPage): string => (styles ? `<style>${styles}</style>` : '');

/** The page's parts as the one text that is rendered. Nothing may stand between them: Markdown would read it. */
export const joinedPage = (page: CustomPage): CustomPage => ({
  ...page,
  html: [page.html, styleOf(page), page.links, page.markdown].filter(Boolean).join(''),
});

/** The same for a page or block that is being edited; blocks of products and content show their Markdown first. */
export const previewedPage = (page: CustomPage): CustomPage => ({
  ...page,
  html: [styleOf(page), page.links, page.markdown, page.html].filter(Boolean).join(''),
});

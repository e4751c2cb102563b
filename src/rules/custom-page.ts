import type { CustomPage } from '../records/custom-page';

/** The page's parts as the one text that is rendered. Nothing may stand between them: Markdown would read it. */
export const joinedPage = (page: CustomPage): CustomPage => ({
  ...page,
  html: [page.html, page.styles && `<style>${page.styles}</style>`, page.links, page.markdown].filter(Boolean).join(''),
});

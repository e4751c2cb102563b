import type { RecordKind } from './kind';
import { type MarkdownItem, newMarkdownItem } from './markdown-item';

/** A page made by the business, open to whoever follows a link to it. */
export type CustomPage = MarkdownItem;

/** Words in `meta` that change what a page is; any other is only a tag. */
export const PAGE_FLAGS = { featureMenu: 'features_menu', utilityMenu: 'utilities_menu', noHeader: 'no_header' } as const;

export const CUSTOM_PAGE: RecordKind<CustomPage> = {
  path: 'pages',
  noun: 'page',
  title: 'title',
  list: 'pages-manager',
  editor: 'pages-manager',
  help: 'pages',
  asset: 'page',
  blank: newMarkdownItem,
};

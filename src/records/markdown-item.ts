/** A script of a custom page: attached to the document with its attributes in this order. */
export interface PageScript {
  inline: string | null;
  attributes: { attribute: string; value: string }[];
}

export const newPageScript = (): PageScript => ({ inline: null, attributes: [] });

/** A block of rich text: a whole custom page, or one of the blocks that products, subscriptions and content show as slides. */
export interface MarkdownItem {
  /** Only custom pages have one. */
  id: string | null;
  title: string | null;
  /** Markup in place of the page's bars. */
  header: string;
  heading: string;
  headingIcon: string;
  footer: string;
  markdown: string;
  html: string;
  /** Style rules without their element. */
  styles: string;
  links: string;
  scripts: PageScript[];
  meta: string[];
  index: number;
}

export const newMarkdownItem = (known: Partial<MarkdownItem> = {}): MarkdownItem => ({
  id: null,
  title: null,
  header: '',
  heading: '',
  headingIcon: 'arrow-dropright',
  footer: '',
  markdown: '',
  html: '',
  styles: '',
  links: '',
  scripts: [],
  meta: [],
  index: 99,
  ...known,
});

import { Component, inject, input, linkedSignal, signal } from '@angular/core';

import { PAGE_FLAGS } from '../../../records/custom-page';
import { type MarkdownItem, newMarkdownItem, type PageScript } from '../../../records/markdown-item';
import { previewedPage } from '../../../rules/custom-page';
import { FRAGMENTS } from '../../../rules/fragments';
import { AuthService } from '../../services/auth/auth.service';
import { modalResult } from '../../services/overlays/modal-result';
import { LONG_TEXT, Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

type Tab = 'meta' | 'header' | 'content' | 'footer' | 'styles' | 'links' | 'scripts';
type TextField = 'header' | 'html' | 'markdown' | 'footer' | 'styles' | 'links';

const TABS: { value: Tab; label: string; basic?: true; developers?: true }[] = [
  { value: 'meta', label: 'Meta', basic: true },
  { value: 'header', label: 'Header' },
  { value: 'content', label: 'Body', basic: true },
  { value: 'footer', label: 'Footer' },
  { value: 'styles', label: 'Styles' },
  { value: 'links', label: 'Links' },
  { value: 'scripts', label: 'Scripts', developers: true },
];

const SUGGESTED_TAGS = [
  { tag: PAGE_FLAGS.featureMenu, description: 'This will make the custom page behave as the features menu (ie the left hand side menu).' },
  {
    tag: PAGE_FLAGS.utilityMenu,
    description: 'This will make the custom page behave as the utilities menu (ie the right hand side menu).',
  },
  {
    tag: PAGE_FLAGS.noHeader,
    description:
      'This will completely removed the header from the page. Use with caution as the statusbar header automatically provides the padding necessary for the statusbar on different devices.',
  },
];

/** What was given, in a copy; empty fields begin as in a new block. */
const opened = (block: Partial<MarkdownItem> = {}): MarkdownItem => ({
  ...newMarkdownItem(Object.fromEntries(Object.entries(structuredClone(block)).filter(([, value]) => value))),
  index: newMarkdownItem().index,
});

/** The editor of every rich text: whole pages, and in basic mode the blocks of products, subscriptions and content. It stores nothing. */
@Component({ standalone: false, templateUrl: './markdown-editor.page.html', host: { '(window:resize)': 'measure()' } })
export class MarkdownEditorPage {
  readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);

  /** Absent: a new one. */
  readonly block = input<Partial<MarkdownItem>>();
  readonly basicMode = input(false);
  /** Keeps a whole page; the editor stays open until that is done. A block without it goes back to the record that holds it. */
  readonly store = input<(page: MarkdownItem) => Promise<void>>();
  readonly result = modalResult<MarkdownItem>();

  readonly draft = linkedSignal(() => opened(this.block()));
  readonly mode = linkedSignal<Tab>(() => (this.basicMode() ? 'content' : 'meta'));
  /** Which of the two texts the body shows; both are kept. */
  readonly contentMode = linkedSignal<'html' | 'markdown'>(() => (this.basicMode() ? 'markdown' : 'html'));
  readonly width = signal(innerWidth);
  showSnippets = false;
  showHelpMeta = false;
  newMetaTag = '';

  measure(): void {
    this.width.set(innerWidth);
  }

  get tabs(): typeof TABS {
    const { developer } = this.auth;
    if (this.basicMode()) return developer ? TABS.filter(({ basic }) => basic) : [];
    return TABS.filter(({ developers }) => !developers || developer);
  }

  /** The text that the open tab edits. */
  get field(): TextField | null {
    const mode = this.mode();
    if (mode === 'meta' || mode === 'scripts') return null;
    return mode === 'content' ? this.contentMode() : mode;
  }

  get language(): 'html' | 'markdown' | 'css' {
    return this.field === 'markdown' ? 'markdown' : this.field === 'styles' ? 'css' : 'html';
  }

  /** Pieces can be put into these texts. */
  get takesPieces(): boolean {
    return ['header', 'content', 'footer'].includes(this.mode());
  }

  get suggestedTags(): typeof SUGGESTED_TAGS {
    return SUGGESTED_TAGS.filter(({ tag }) => !this.draft().meta.includes(tag));
  }

  addMetaTag(): void {
    this.draft().meta.push(this.newMetaTag);
    this.newMetaTag = '';
  }

  async selectIcon(): Promise<void> {
    const icon = await this.pickers.icon();
    if (icon) this.draft().headingIcon = icon;
  }

  async addMedia(type: 'image' | 'video' | 'audio'): Promise<void> {
    const address = await this.pickers.media(type);
    if (!address) return;
    if (this.field !== 'markdown') this.insert(FRAGMENTS[type](address));
    else if (type === 'audio') this.draft().markdown += FRAGMENTS.audio(address);
    else this.insert(type === 'image' ? FRAGMENTS.markdownImage(address) : FRAGMENTS.video(address));
  }

  async addYoutubeVideo(): Promise<void> {
    const fields = [{ name: 'src', placeholder: 'https://www.youtube.com/embed/…' }];
    const answer = await this.ui.prompt('Add YouTube video?', fields, 'Okay');
    if (answer?.['src']) this.insert(FRAGMENTS.youtube(answer['src']));
  }

  async addButton(): Promise<void> {
    for (const link of (await this.pickers.links()) ?? []) if (link.route) this.insert(FRAGMENTS.button(link));
  }

  async addIcon(): Promise<void> {
    const icon = await this.pickers.icon();
    if (icon) this.insert(FRAGMENTS.icon(icon));
  }

  private insert(piece: string): void {
    const { field } = this;
    if (field) this.draft()[field] = `${piece}\n\n${this.draft()[field]}`;
  }

  switchContentMode(): void {
    this.contentMode.update((mode) => (mode === 'html' ? 'markdown' : 'html'));
  }

  async addScript(): Promise<void> {
    const script = await this.editedScript();
    if (script) this.draft().scripts.push(script);
  }

  async editScript(script: PageScript, position: number): Promise<void> {
    const edited = await this.editedScript(script);
    if (edited) this.draft().scripts[position] = edited;
  }

  private async editedScript(script?: PageScript): Promise<PageScript | undefined> {
    const load = () => import('../markdown-link-crud/markdown-link-crud.page').then((file) => file.MarkdownLinkCrudPage);
    return (await this.overlays.openModal(load, { script }, LONG_TEXT))?.data;
  }

  shownScript({ attributes, inline }: PageScript): string {
    const pairs = (attributes ?? []).map(({ attribute, value }) => ` ${attribute}="${value}"`);
    return `<script${pairs.join('')}>${inline ?? ''}</script>`;
  }

  async preview(size: 'modal-small' | 'modal-medium' | 'modal-full'): Promise<void> {
    const load = () => import('../markdown-preview/markdown-preview.page').then((file) => file.MarkdownPreviewPage);
    const inputs = { page: previewedPage(this.draft()), displaying: size, basicMode: this.basicMode() };
    await this.overlays.openModal(load, inputs, { cssClass: size });
  }

  async save(): Promise<void> {
    const block = this.draft();
    const store = this.store();
    if (!store || (await this.ui.report(this.ui.busy(store(block))))) await this.result.close('save', block);
  }
}

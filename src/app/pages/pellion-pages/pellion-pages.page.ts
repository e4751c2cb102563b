import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';

import type { HomepageRule, MenuEntry } from '../../../records/theme';
import { absolute, isStart } from '../../../rules/home-route';
import { flatMenu } from '../../../rules/theme';
import { entryList } from '../../components/entries/entry-list';
import { titleCase } from '../../components/pipes/capitals';
import { routeMode } from '../../components/route-mode';
import { logged } from '../../services/logged';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { pageOf } from '../../services/page-address';
import { PagesService } from '../../services/pages/pages.service';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The lists of links that this page edits, by its mode. */
const LISTS = {
  features: { field: 'pages', saved: 'The features menu has been updated' },
  utilities: { field: 'utilities', saved: 'The utilities menu has been updated' },
  tabs: { field: 'tabs', saved: 'The tabs have been updated' },
} as const;

type Home = Pick<HomepageRule, 'route' | 'group'>;

const ruleEditor = () => import('../pellion-pages-homepage/pellion-pages-homepage.page').then((file) => file.PellionPagesHomepagePage);

/** Staff arrange the menus, the tabs and the home pages. The app shows every change at once, and stores it when they save. */
@Component({ standalone: false, templateUrl: './pellion-pages.page.html' })
export class PellionPagesPage {
  readonly theme = inject(ThemeService);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);
  private readonly display = inject(StaffDisplayService);
  private readonly pages = inject(PagesService);
  private readonly router = inject(Router);
  readonly mode = routeMode('features');
  readonly title = computed(() => titleCase(this.mode()) + (/features|utilities/.test(this.mode()) ? ' Menu' : ''));
  readonly list = computed(() => (Object.hasOwn(LISTS, this.mode()) ? LISTS[this.mode() as keyof typeof LISTS] : null));
  readonly rules = entryList<HomepageRule>(
    () => this.theme.homepages,
    (page) => this.overlays.openModal(ruleEditor, { mode: 'edit', page }),
    ({ role }) => role === 'edit' && this.theme.markChanged('homepages'),
  );

  get changed(): boolean {
    if (this.mode() === 'homepages') return this.theme.changed('homepage') || this.theme.changed('homepages');
    return !!this.list() && this.theme.changed(this.mode());
  }

  /** The tabs are nowhere to be seen yet. */
  get displayTabbarHeler(): boolean {
    const { tabs, defaults, pages, utilities } = this.theme;
    return tabs.length > 0 && !defaults.booleanshowtabbar && !flatMenu(pages, utilities).some(({ useDefaultTabs }) => useDefaultTabs);
  }

  async addPage(): Promise<void> {
    const list = this.list();
    if (!list) return this.addCustomHomepage();
    const links = await this.pickers.links();
    this.theme[list.field].push(...((links ?? []) as MenuEntry[]));
  }

  async addCustomHomepage(route: string | null = null): Promise<void> {
    const answer = await this.overlays.openModal(ruleEditor, { route });
    if (answer) this.theme.homepages.push(answer.data);
  }

  save(): Promise<void> {
    const list = this.list();
    return list ? this.savePages(list) : this.saveHomepages();
  }

  private async savePages({ field, saved }: (typeof LISTS)[keyof typeof LISTS]): Promise<void> {
    const saving = this.theme.saveNavigation({ [field]: this.theme[field] });
    if (!(await this.ui.report(this.ui.busy(saving), ['Saved', saved]))) return;
    void logged(this.display.seen('setupFeatures'));
  }

  private async saveHomepages(): Promise<void> {
    const { homepage, homepages } = this.theme;
    const saving = this.theme.saveNavigation({ homepage, homepages });
    const saved = 'The apps avdanced homepages settings have been updated.';
    await this.reportHomes(saving, 'Homepages Updated', saved, [{ route: homepage, group: null }, ...homepages]);
  }

  /** Any address is saved as it was typed. Staff read then which ones lead somebody nowhere. */
  private async reportHomes(saving: Promise<void>, heading: string, saved: string, homes: readonly Home[]): Promise<void> {
    await this.ui.report(this.ui.busy(saving), async () => {
      await this.pages.loadPagesSync();
      const closed = homes.filter((home) => !this.isOpen(home)).map(({ route }) => absolute(route ?? ''));
      const reason = 'there is no such page, or it is for staff. Choose another one, or let only the group "staff" begin there.';
      const warning = closed.length ? `\n\nWhoever begins at "${closed.join('", "')}" may get no further: ${reason}` : '';
      await this.ui.presentAlert('Updated', heading, saved + warning);
    });
  }

  /** Whether the app has this page for all who begin there. Without a group they may be customers. */
  private isOpen({ route, group }: Home): boolean {
    const address = absolute(route ?? '');
    const page = pageOf(address, this.router);
    if (isStart(address) || !page || (!group && /staff|manager/.test(page.data?.['access'] as string))) return false;
    const [, , written] = address.split(/[/?]/);
    return !page.path?.startsWith('pages/:') || this.pages.pages.some(({ id }) => id === written);
  }

  async makeHomepage({ route }: MenuEntry): Promise<void> {
    const answers = ['Cancel', 'Default', 'Custom'] as const;
    const answer = await this.ui.ask('Homepage!', null, answers, 'Set as default or add to custom homepages list?');
    if (answer === 'Default') {
      this.mode.set('homepages');
      const saving = this.theme.saveNavigation({ homepage: route });
      await this.reportHomes(saving, 'Homepage Updated', 'The homepage of your app has been updated', [{ route, group: null }]);
    }
    if (answer === 'Custom') {
      this.mode.set('homepages');
      await this.addCustomHomepage(route);
    }
  }

  toggleRouteClip(): void {
    this.theme.routeClipMode = !this.theme.routeClipMode;
    if (this.theme.routeClipMode)
      void this.ui.presentToast('Open a page and press "Route": the next link that you edit leads there.', 4000);
  }
}

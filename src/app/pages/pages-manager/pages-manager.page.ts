import { Component, inject } from '@angular/core';

import { CUSTOM_PAGE, type CustomPage } from '../../../records/custom-page';
import { THEME } from '../../../records/theme';
import { homeWarning } from '../../../rules/home-route';
import { recordList } from '../../components/record-list/record-list';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LONG_TEXT, Overlays } from '../../services/overlays/overlays.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The pages that staff have written. */
@Component({ standalone: false, templateUrl: './pages-manager.page.html' })
export class PagesManagerPage {
  readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);

  readonly list = recordList(CUSTOM_PAGE, {
    open: (page) => this.editMarkdown(page),
    reordered: ['Reordered pages', 'Pages reordered.'],
  });

  async editMarkdown(page?: CustomPage): Promise<void> {
    const load = () => import('../markdown-editor/markdown-editor.page').then((file) => file.MarkdownEditorPage);
    const path = `${CUSTOM_PAGE.path}/${page?.id ?? this.database.newId()}`;
    await this.overlays.openModal(load, { block: page, store: (edited) => this.store(path, edited) }, LONG_TEXT);
  }

  /** Only developers change a page's scripts; for everybody else those that are stored at this moment stay. */
  private store(path: string, page: CustomPage): Promise<void> {
    if (this.auth.developer) return this.database.replace(path, page);
    return this.database.transaction(async (transaction) => {
      const stored = await transaction.read<CustomPage>(path);
      transaction.replace(path, { ...page, scripts: stored?.scripts ?? [] });
    });
  }

  async delete({ id }: CustomPage): Promise<void> {
    if (await this.ui.confirm('Delete', `Are you sure you want to delete this page?${homeWarning(this.theme, id)}`, 'Delete'))
      await this.ui.report(this.database.remove(`${CUSTOM_PAGE.path}/${id}`));
  }

  /** The link editor offers what lies in the clipboard. */
  addToClipboard({ id, title }: CustomPage): void {
    this.theme.routeClipboard = `/pages/${id}`;
    void this.ui.presentToast(`Added '${title ?? ''}' page to route clipboard`, 500);
  }

  async toggleThemePreloadPages(): Promise<void> {
    const preloadPages = !this.theme.preloadPages;
    const message =
      'Preloading pages is necessary if your app uses a lot of custom pages or has a cutom homepage however will slow the app down.';
    await this.ui.report(this.database.merge(THEME.path, { preloadPages }), [
      preloadPages ? 'Preload Acvtive' : 'Postload Active',
      message,
    ]);
  }
}

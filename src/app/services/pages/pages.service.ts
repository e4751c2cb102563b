import { inject, Injectable } from '@angular/core';
import { firstValueFrom, ReplaySubject, timer } from 'rxjs';

import { CUSTOM_PAGE, type CustomPage, PAGE_FLAGS } from '../../../records/custom-page';
import type { PageScript } from '../../../records/markdown-item';
import { joinedPage } from '../../../rules/custom-page';
import { lendClients } from '../auth/window-bridge';
import { Database } from '../database/database.service';
import { logged } from '../logged';

/** The pages that staff have written, and the two that may take the place of a side menu. */
@Injectable({ providedIn: 'root' })
export class PagesService {
  private readonly database = inject(Database);
  private readonly first = new ReplaySubject<CustomPage[]>(1);
  private started = false;

  pages: CustomPage[] = [];
  featureMenuPage: CustomPage | null = null;
  utilityMenuPage: CustomPage | null = null;

  loadPagesSync(): Promise<CustomPage[]> {
    this.loadPagesAsync();
    return firstValueFrom(this.first);
  }

  loadPagesAsync(): void {
    if (this.started) return;
    this.started = true;
    this.database.liveList<CustomPage>(CUSTOM_PAGE.path).subscribe((pages) => {
      this.pages = pages;
      this.setFeatures();
      this.setUtility();
      this.first.next(pages);
    });
  }

  setFeatures(): void {
    this.featureMenuPage = this.menuPage(PAGE_FLAGS.featureMenu);
  }

  setUtility(): void {
    this.utilityMenuPage = this.menuPage(PAGE_FLAGS.utilityMenu);
  }

  returnHydratedPage(page: CustomPage): CustomPage {
    return joinedPage(page);
  }

  /** Scripts run with the rights of whoever opens the page; they wait until the page's own markup is there. */
  async attachScripts(scripts: PageScript[] | null): Promise<void> {
    if (!scripts?.length) return;
    await Promise.all([logged(lendClients()), firstValueFrom(timer(500))]);
    for (const { inline, attributes } of scripts) {
      const element = document.createElement('script');
      if (inline) element.textContent = inline;
      for (const { attribute, value } of attributes ?? []) element.setAttribute(attribute, value);
      document.head.append(element);
    }
  }

  private menuPage(flag: string): CustomPage | null {
    const page = this.pages.find(({ meta }) => meta?.includes(flag));
    return page ? joinedPage(page) : null;
  }
}

import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

import { CUSTOM_PAGE, type CustomPage, PAGE_FLAGS } from '../../../records/custom-page';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { LastSeen } from '../../services/database/last-seen.service';
import { statusBar } from '../../services/device/status-bar';
import { PagesService } from '../../services/pages/pages.service';
import { ThemeService } from '../../services/theme/theme.service';

/** A page made by the business, for whoever follows a link to it. */
@Component({
  standalone: false,
  template: `
    @if (page; as it) {
      <app-custom-page [page]="it" [noHeader]="noHeader" [kept]="isHome">
        <ng-container bars>
          <app-navbar />
          @if (it.heading) {
            <app-headingbar [heading]="it.heading" [icon]="it.headingIcon" />
          }
        </ng-container>
      </app-custom-page>
    } @else if (page === null) {
      <app-not-found />
    } @else {
      <ion-header><ion-toolbar class="navbar" /></ion-header>
      <ion-content class="contentbg" />
    }
  `,
})
export class PagePage {
  private readonly pages = inject(PagesService);
  readonly isHome = inject(ThemeService).isHome(inject(Router).url);
  /** Undefined until it has been read, null where there is none. */
  page: CustomPage | null | undefined;

  constructor() {
    const { pid } = inject(ActivatedRoute).snapshot.params as { pid: string };
    const records = this.isHome ? inject(LastSeen) : inject(Database);
    whileShown(() => records.live<CustomPage>(`${CUSTOM_PAGE.path}/${pid}`).subscribe((stored) => this.show(stored)), { atOnce: true });
  }

  get noHeader(): boolean {
    return !!this.page?.meta?.includes(PAGE_FLAGS.noHeader);
  }

  /** Scripts work on the page's markup, so they run once for each markup that is shown. */
  private show(stored: CustomPage | null): void {
    const before = this.page;
    const hadHeader = !this.noHeader;
    this.page = stored && this.pages.returnHydratedPage(stored);
    if (hadHeader && this.noHeader) statusBar.show(false);
    if (this.page && acting(this.page) !== acting(before)) this.pages.attachScripts(this.page.scripts);
  }

  ionViewWillLeave(): void {
    if (this.noHeader) statusBar.show(true);
  }
}

const acting = (page: CustomPage | null | undefined): string => JSON.stringify([page?.header, page?.html, page?.footer, page?.scripts]);

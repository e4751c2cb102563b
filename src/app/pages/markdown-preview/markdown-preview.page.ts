import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';

import type { CustomPage } from '../../../records/custom-page';
import { modalResult } from '../../services/overlays/modal-result';
import { PagesService } from '../../services/pages/pages.service';

/** The page that is being edited, as its readers will see it, in a window of their size. */
@Component({
  standalone: false,
  template: `
    @let it = page();
    <app-custom-page [page]="it" [noHeader]="it.header === 'advanced-no-header'" [padded]="basicMode()">
      <ng-container bars>
        <app-navbar
          utilityIcon="arrow-down"
          utilityLabel="Close"
          [forceMenu]="true"
          [forceHideSplit]="true"
          [utilityEmit]="true"
          (utilityPress)="result.close()"
        />
        @if (it.heading) {
          <app-headingbar [heading]="it.heading" [icon]="it.headingIcon" />
        }
      </ng-container>
      @if (it.header && fillsWindow) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button color="light" aria-label="Close" (click)="result.close()"><ion-icon name="arrow-down" /></ion-fab-button>
        </ion-fab>
      }
    </app-custom-page>
  `,
})
export class MarkdownPreviewPage implements OnInit {
  private readonly pages = inject(PagesService);
  readonly page = input.required<CustomPage>();
  readonly displaying = input<'modal-small' | 'modal-medium' | 'modal-full'>('modal-full');
  readonly basicMode = input(false);
  readonly result = modalResult();

  constructor() {
    // Buttons of the page ask the app to lead on: it would, below this window.
    const shown = new AbortController();
    for (const event of ['routeTo', 'openMenu'])
      addEventListener(event, (asked) => asked.stopPropagation(), { capture: true, signal: shown.signal });
    inject(DestroyRef).onDestroy(() => shown.abort());
  }

  ngOnInit(): void {
    this.pages.attachScripts(this.page().scripts);
  }

  /** There is no ground beside the page that could be tapped to close it. */
  get fillsWindow(): boolean {
    return this.displaying() === 'modal-full' || innerWidth < 990;
  }
}

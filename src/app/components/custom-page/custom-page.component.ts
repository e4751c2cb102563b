import { booleanAttribute, Component, input } from '@angular/core';

import type { CustomPage } from '../../../records/custom-page';

/** A page written by staff, its body already joined. Without a header of its own it takes the bars marked `bars`. */
@Component({
  selector: 'app-custom-page',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @let it = page();
    @if (!noHeader()) {
      <ion-header [class]="'custom' + place() + 'IonHeader'">
        @if (it.header) {
          <app-rich-text [text]="it.header" [keptAs]="kept() ? 'header' : null" />
        } @else {
          <ng-content select="[bars]" />
        }
      </ion-header>
    }
    <ion-content [class]="'custom' + place() + 'IonContent'" [class.ion-padding]="padded()">
      <app-rich-text [text]="it.html" [keptAs]="kept() ? 'html' : null" />
      <ng-content />
    </ion-content>
    @if (it.footer) {
      <ion-footer [class]="'custom' + place() + 'IonFooter'"
        ><app-rich-text [text]="it.footer" [keptAs]="kept() ? 'footer' : null"
      /></ion-footer>
    }
  `,
})
export class CustomPageComponent {
  readonly page = input.required<CustomPage>();
  /** Names the classes by which a page's own styles find its areas. */
  readonly place = input<'Page' | 'Feature' | 'Utility'>('Page');
  readonly noHeader = input(false);
  /** The device keeps how it was drawn, so that the next start begins with it. */
  readonly kept = input(false);
  readonly padded = input(false, { transform: booleanAttribute });
}

import { Component, ElementRef, inject, Input } from '@angular/core';
import type { IonSegment } from '@ionic/angular';

import type { MarkdownItem } from '../../../records/markdown-item';

/** Blocks of rich text as slides, with their titles above. */
@Component({
  selector: 'app-content',
  standalone: false,
  template: `
    @if (contentItems.length) {
      @if (contentItems.length > 1 && !noSegment) {
        <div class="titles">
          <ion-segment #titles scrollable [value]="activeSlide" (ionChange)="segmentChanged(titles)">
            @for (item of contentItems; track $index) {
              <ion-segment-button [value]="$index"
                ><ion-label>{{ item.title || $index + 1 }}</ion-label></ion-segment-button
              >
            }
          </ion-segment>
        </div>
      }
      <app-slides [active]="activeSlide" (activeChange)="turn($event)">
        @for (item of contentItems; track $index) {
          <swiper-slide>
            @if (card) {
              <ion-card class="displayItem"
                ><ion-card-content><app-rich-text [text]="textOf(item)" /></ion-card-content
              ></ion-card>
            } @else {
              <app-rich-text [text]="textOf(item)" />
            }
          </swiper-slide>
        }
      </app-slides>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    // The way on stays in sight at the end of a long slide.
    .titles {
      position: sticky;
      top: 0;
      z-index: 2;
      margin-top: -8px;
      padding: 8px 0;
      background: var(--contentbackground);
    }
    ion-segment {
      justify-content: center;
      border-radius: var(--itemborderradius);
      --background: var(--itembackground);
    }
    ion-segment-button {
      --color: var(--itemheader);
      --color-checked: var(--itemheader);
      --indicator-color: var(--itemheader);
    }
    swiper-slide ::ng-deep img {
      width: 100%;
    }
  `,
})
export class ContentComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  @Input() contentItems: MarkdownItem[] = [];
  @Input() card = true;
  @Input() noSegment = false;
  activeSlide = 0;

  /** Blocks from other apps may lack either. */
  textOf({ markdown, html }: Partial<MarkdownItem>): string {
    return `${markdown ?? ''}${html ?? ''}`;
  }

  /** Whoever comes from the end of a slide begins the next one at its beginning. */
  turn(slide: number): void {
    this.activeSlide = slide;
    const topOf = (element: Element | null) => element?.getBoundingClientRect().top ?? 0;
    if (topOf(this.host) < topOf(this.host.closest('ion-content'))) this.host.scrollIntoView();
  }

  /** Of items with the same text the first one is meant. */
  async segmentChanged(titles: IonSegment): Promise<void> {
    const texts = this.contentItems.map((item) => this.textOf(item));
    this.activeSlide = texts.indexOf(texts[Number(titles.value)]);
    await Promise.resolve(); // the bar first marks what was pressed
    titles.value = this.activeSlide;
  }
}

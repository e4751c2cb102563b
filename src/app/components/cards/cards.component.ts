import { booleanAttribute, Component, computed, EventEmitter, inject, input, Output } from '@angular/core';
import { Router } from '@angular/router';

import { LinksService } from '../../services/auth/links.service';
import { ThemeService } from '../../services/theme/theme.service';
import { LONG_LIST, LongListComponent } from '../long-list/long-list.component';

/** Cards below each other, or picture tiles side by side. One that may grow long is drawn as `app-long-list` is. */
@Component({
  selector: 'app-card-list',
  standalone: false,
  host: {
    class: 'cards',
    '[class.tiles-grid]': "display() === 'grid'",
    '[style.--small]': 'small()',
    '[style.--medium]': 'medium()',
    '[style.--tiles]': 'tiles',
  },
  template: LONG_LIST,
  providers: [{ provide: LongListComponent, useExisting: CardListComponent }],
})
export class CardListComponent extends LongListComponent {
  private readonly theme = inject(ThemeService);
  readonly display = input<'list' | 'grid'>('list');

  /** Tiles side by side on large phones. */
  readonly small = input(3);

  /** Tiles side by side on tablets. */
  readonly medium = input(3);

  /** Tiles side by side on wide screens. */
  get tiles(): number {
    return 12 / (this.theme.returnGridNumber('lg') ?? 2);
  }
}

/**
 * One record for customers. Without a picture and an icon the in-app icon stands in; with an icon alone there is no picture.
 * More lines, chips or buttons of the page's own go inside; `end` marks what stands at the end of the row. A tile shows its own picture or
 * none, a `price` above its title, and no `line`.
 */
@Component({
  selector: 'app-record-card',
  standalone: false,
  template: `
    <ion-card class="displayItem" [class.dimmed]="disabled()">
      @if (grid()) {
        <div #tile class="tile" role="link" tabindex="0" [routerLink]="target()" (click)="open.emit()" (keydown.enter)="tile.click()">
          @if (picture()) {
            <img class="picture" alt="" [src]="picture()" />
          }
          <h2 class="header">{{ title() | capitals }}</h2>
          <ng-container [ngTemplateOutlet]="more" />
        </div>
      } @else if (swipes()) {
        <ion-item-sliding>
          <ng-container [ngTemplateOutlet]="row" />
          <ion-item-options side="end"><ng-content select="app-swipe-option" /></ion-item-options>
        </ion-item-sliding>
      } @else {
        <ng-container [ngTemplateOutlet]="row" />
      }
    </ion-card>
    <ng-template #row>
      <ion-item
        lines="none"
        [button]="!!link() || open.observed"
        [detail]="arrow() && (!!link() || open.observed)"
        [routerLink]="target()"
        (click)="open.emit()"
      >
        @if (picture() || (icon() ? null : theme.images.inappicon); as image) {
          <ion-thumbnail slot="start"><img alt="" [src]="image" /></ion-thumbnail>
        }
        @if (icon()) {
          <ion-icon slot="start" class="icon" [class.feature]="featured()" [name]="icon()" />
        }
        <ion-label>
          <h2 class="header">{{ title() }}</h2>
          @if (line()) {
            <p class="subheader">{{ line() }}</p>
          }
          <ng-container [ngTemplateOutlet]="more" />
        </ion-label>
        <ng-content select="[end]" />
      </ion-item>
    </ng-template>
    <ng-template #more><ng-content /></ng-template>
  `,
})
export class RecordCardComponent {
  readonly theme = inject(ThemeService);
  readonly title = input.required<string>();
  readonly line = input<string | null>(null);
  readonly picture = input<string | null>();
  readonly icon = input<string | null>();
  /** Draws the icon in the theme's colour for what stands out. */
  readonly featured = input(false);
  /** Whether a row that opens something ends with an arrow. */
  readonly arrow = input(true);
  readonly disabled = input(false);
  /** Whether a row has an `<app-swipe-option>` inside. */
  readonly swipes = input(false, { transform: booleanAttribute });
  readonly link = input<string | unknown[] | null>(null);
  private readonly router = inject(Router);
  /** An address may carry a query, which the router keeps only when it reads the address itself. */
  readonly target = computed(() => {
    const to = this.link();
    return typeof to === 'string' ? (to ? this.router.parseUrl(to) : null) : to;
  });
  /** Runs before the link is followed. */
  @Output() readonly open = new EventEmitter<void>();
  private readonly list = inject(CardListComponent, { optional: true });

  grid(): boolean {
    return this.list?.display() === 'grid';
  }
}

/** In place of a list: nothing to show, or not for this user. */
@Component({
  selector: 'app-notice-card',
  standalone: false,
  template: `
    <ion-card class="displayItem">
      @let leads = !!route() || press.observed;
      <ion-item lines="none" [button]="leads" [detail]="leads" (click)="follow()">
        <ion-icon slot="start" class="icon" [name]="icon()" />
        <ion-label>
          <h2 class="header">{{ heading() }}</h2>
          @if (message()) {
            <p class="subheader">{{ message() }}</p>
          }
        </ion-label>
      </ion-item>
    </ion-card>
  `,
})
export class NoticeCardComponent {
  readonly heading = input('None');
  readonly message = input<string | null>(null);
  readonly route = input<string | null>(null);
  readonly icon = input('close-circle');
  /** For what opens on the spot, in place of a route. */
  @Output() readonly press = new EventEmitter<void>();
  private readonly links = inject(LinksService);

  follow(): void {
    this.press.emit();
    const route = this.route();
    if (route) void this.links.follow(route);
  }
}

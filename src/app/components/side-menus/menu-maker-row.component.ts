import { Component, inject, Input } from '@angular/core';

import { AnalyticsService } from '../../services/analytics/analytics.service';

/** The way to the app's maker, with the session's log for who looks into a fault. */
@Component({
  selector: 'app-menu-maker-row',
  standalone: false,
  template: `
    <ion-item-sliding>
      <ion-item-options [side]="side"><app-swipe-option label="Logs" icon="code" (press)="analytics.displayLogs()" /></ion-item-options>
      <app-menu-row [entry]="maker" />
    </ion-item-sliding>
  `,
})
export class MenuMakerRowComponent {
  readonly analytics = inject(AnalyticsService);
  readonly maker = { icon: 'ribbon', title: 'Zuvora', route: '/zuvo' };
  @Input({ required: true }) side!: 'start' | 'end';
}

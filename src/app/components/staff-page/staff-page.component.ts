import { Component, input } from '@angular/core';

import type { HelpTopic } from '../../../records/maker-app';
import type { AppExport } from '../app-export.directive';

/**
 * The frame of a staff screen: back, help, title, and buttons of the page's own marked `start` or `end`.
 * The page's content stands in one of the layout classes `column`, `cards` or `halves`.
 */
@Component({
  selector: 'app-staff-page',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    <ion-header>
      <ion-toolbar class="navbar">
        <ion-buttons slot="start">
          @if (stepBack(); as step) {
            <ion-button icon="arrow-back" aria-label="Back" (click)="step()" />
          } @else {
            <ion-back-button text="" [defaultHref]="'/' + back()" />
          }
          @if (help() !== undefined) {
            <ion-button
              icon="help"
              aria-label="Help"
              info="stays"
              [routerLink]="help() ? ['/lessons/manager', help()] : '/lessons/manager'"
            />
          }
          <ng-content select="[start]" />
        </ion-buttons>
        <ion-title role="heading" aria-level="1"
          ><span [appExport]="exported()" [class.pressed]="titlePress()" (click)="titlePress()?.()">{{ title() }}</span></ion-title
        >
        <ion-buttons slot="end">
          <ng-content select="[end]" />
          <app-menus-switch />
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content class="staff">
      @if (missing()) {
        <div class="empty"><ion-icon name="reader-outline" />None</div>
      } @else if (loading()) {
        <app-loading />
      } @else {
        <ng-content />
      }
    </ion-content>
    <ng-content select="ion-footer" />
  `,
  styles: `
    .pressed {
      pointer-events: auto; // bars let taps on their title through
    }
  `,
})
export class StaffPageComponent {
  readonly title = input.required<string>();
  /** What the page holds is created all the same, and appears when it is ready. */
  readonly loading = input(false);
  /** There is no such record, or none was chosen. */
  readonly missing = input(false);
  /** Where the back button leads without a history. */
  readonly back = input('controls');
  /** While a page shows something within itself, its own way back from there. */
  readonly stepBack = input<(() => unknown) | null>(null);
  /** Topic of the lessons that the help button opens; an empty one opens all. */
  readonly help = input<HelpTopic | '' | undefined>();
  /** What a tap on the title does. */
  readonly titlePress = input<(() => unknown) | null>(null);
  /** Settings that a tap on the title publishes in the maker's library. */
  readonly exported = input<AppExport | null>(null);
}

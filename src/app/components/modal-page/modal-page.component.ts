import { afterRenderEffect, Component, ElementRef, inject, input } from '@angular/core';

import { same } from '../../../rules/same';
import { guardDraft, Unsaved } from '../../services/unsaved/unsaved.service';

/** The frame of a modal: the arrow closes it without an answer. Toolbars marked `bar` stand below the first. */
@Component({
  selector: 'app-modal-page',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    <ion-header>
      <ion-toolbar class="navbar">
        <ion-buttons slot="start">
          <ion-button [icon]="inner() ? 'arrow-back' : 'arrow-down'" [attr.aria-label]="inner() ? 'Back' : 'Close'" (click)="close()" />
          <ng-content select="[start]" />
        </ion-buttons>
        <ion-title
          ><span>{{ title() }}</span></ion-title
        >
        <ion-buttons slot="end"><ng-content select="[end]" /></ion-buttons>
      </ion-toolbar>
      <ng-content select="[bar]" />
    </ion-header>
    <ion-content [class.staff]="look() === 'staff'" [class.contentbg]="look() === 'customer'">
      @if (loading()) {
        <app-loading />
      } @else {
        <ng-content />
      }
    </ion-content>
    <ng-content select="ion-footer" />
  `,
})
export class ModalPageComponent {
  readonly title = input.required<string>();
  /** What the modal holds is created all the same, and appears when it is ready. */
  readonly loading = input(false);
  readonly result = input.required<{ close(): void }>();
  /** A later step of the modal: `result` leads back to the one before. */
  readonly inner = input(false);
  readonly look = input<'staff' | 'customer'>('staff');
  /** What is written here and lost without an answer: whoever has changed it is asked first. */
  readonly draft = input<unknown>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly unsaved = inject(Unsaved);

  constructor() {
    const { element } = this;
    // Screen readers call the dialog by its title.
    afterRenderEffect(() => {
      const dialog = element.closest('ion-modal')?.shadowRoot?.querySelector('[role=dialog]');
      dialog?.setAttribute('aria-label', this.title());
    });
    let opened: unknown;
    guardDraft(() => !!this.draft() && !same(this.draft(), opened));
    afterRenderEffect(() => {
      if (opened || !this.draft()) return;
      opened = structuredClone(this.draft());
      const modal = element.closest('ion-modal'); // some can be opened by their address too
      if (modal) modal.canDismiss = async (_data, role) => !['backdrop', 'gesture'].includes(role ?? '') || this.unsaved.mayLeave(modal);
    });
  }

  async close(): Promise<void> {
    const modal = this.element.closest('ion-modal');
    if (!modal || (await this.unsaved.mayLeave(modal))) this.result().close();
  }
}

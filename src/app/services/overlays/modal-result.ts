import { inject } from '@angular/core';
import { ModalController, NavController } from '@ionic/angular';

/** How a modal answers its opener. Closing without a role means that nothing was decided. */
export class ModalResult<R, Role extends string> {
  private readonly modals = inject(ModalController);
  private readonly nav = inject(NavController);

  /** Done once the modal is gone. */
  async close(role?: Role, data?: R): Promise<void> {
    // A modal's page that was opened by its own address has nobody to answer: it leads back.
    await this.modals.dismiss(data, role ?? 'cancel').catch(() => this.nav.back());
  }
}

/** Held by a modal's class in the field `result`; its types tell the opener what comes back. */
export const modalResult = <R = never, Role extends string = 'save'>(): ModalResult<R, Role> => new ModalResult<R, Role>();

import { inject } from '@angular/core';
import { ModalController } from '@ionic/angular';

/** How a modal answers its opener. Closing without a role means that nothing was decided. */
export class ModalResult<R, Role extends string> {
  private readonly modals = inject(ModalController);

  close(role?: Role, data?: R): void {
    void this.modals.dismiss(data, role ?? 'cancel');
  }
}

/** Held by a modal's class in the field `result`; its types tell the opener what comes back. */
export const modalResult = <R = never, Role extends string = 'save'>(): ModalResult<R, Role> => new ModalResult<R, Role>();

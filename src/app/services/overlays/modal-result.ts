import { inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@ionic/angular/popover-controller';

/** How a modal or popover answers its opener. Closing without a role means that nothing was decided. */
export class ModalResult<R, Role extends string> {
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly nav = inject(NavController);

  /** Done once it is gone. */
  async close(role?: Role, data?: R): Promise<void> {
    // A modal's page that was opened by its own address has nobody to answer: it leads back.
    const overlay = (await this.popovers.getTop()) ?? this.modals; // a popover stands over the modal that opened it
    await overlay.dismiss(data, role ?? 'cancel').catch(async () => (await this.nav.pop()) || this.nav.navigateBack('/home'));
  }
}

/** Held by a modal's class in the field `result`; its types tell the opener what comes back. */
export const modalResult = <R = never, Role extends string = 'save'>(): ModalResult<R, Role> => new ModalResult<R, Role>();

import { Component, inject, input, linkedSignal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { toggled } from '../../../rules/options';
import { AuthService } from '../../services/auth/auth.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ProductOptionsService } from '../../services/productOptions/productOptions.service';
import { STAYS } from '../../services/unsaved/unsaved.service';
import { OptionTreeComponent } from '../option-tree/option-tree.component';

/** Staff choose which options a product offers, or in which order. */
@Component({ standalone: false, templateUrl: './menu-item-options-assign.page.html' })
export class MenuItemOptionsAssignPage {
  readonly auth = inject(AuthService);
  readonly library = inject(ProductOptionsService);
  private readonly nav = inject(NavController);
  readonly tree = viewChild(OptionTreeComponent);

  /** Ids of options. Those of deleted ones stay in the list. */
  readonly options = input<string[]>([]);
  readonly mode = input<'select' | 'reorder'>('select');
  readonly result = modalResult<string[]>();
  readonly selectedOptions = linkedSignal(() => [...this.options()]);

  manageActiveOptions(id: string | null): void {
    if (id) this.selectedOptions.update((ids) => [...toggled(ids, id)]);
  }

  done(): void {
    void this.result.close('save', this.selectedOptions());
  }

  async toManager(): Promise<void> {
    await this.result.close();
    await this.nav.navigateForward('/options/manager', { info: STAYS });
  }
}

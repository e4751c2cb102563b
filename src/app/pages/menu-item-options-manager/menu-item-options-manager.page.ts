import { Component, inject, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { ProductOption } from '../../../records/product-option';
import { whileShown } from '../../components/while-shown';
import { ProductOptionsService } from '../../services/productOptions/productOptions.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { OptionTreeComponent } from '../option-tree/option-tree.component';

/** The library of options that all products share. */
@Component({ standalone: false, templateUrl: './menu-item-options-manager.page.html' })
export class MenuItemOptionsManagerPage {
  readonly library = inject(ProductOptionsService);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  private readonly tree = viewChild(OptionTreeComponent);

  constructor() {
    whileShown(() => void this.tree()?.unfold(true));
  }

  addOption(): void {
    void this.nav.navigateForward('/options/manager/add');
  }

  async loadEditOption({ id }: ProductOption): Promise<void> {
    if (await this.ui.confirm('Edit', 'Edit option?', 'Edit')) void this.nav.navigateForward(`/options/manager/${id}`);
  }
}

import { Component, inject } from '@angular/core';

import { ICON_NAMES } from '../../../records/icon-names';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff choose an icon by its drawing or its name. */
@Component({ standalone: false, templateUrl: './media-icon-selector.page.html' })
export class MediaIconSelectorPage {
  private readonly ui = inject(UiFeedbackService);
  readonly result = modalResult<string, 'set'>();
  filteredIcons = ICON_NAMES;

  filter(text: string): void {
    this.filteredIcons = ICON_NAMES.filter((name) => name.includes(text));
  }

  async select(name: string): Promise<void> {
    if (await this.ui.confirm('Confirm', `Select ${name}?`, 'Okay')) this.result.close('set', name);
  }
}

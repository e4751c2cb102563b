import { Component, inject } from '@angular/core';
import { Subscription } from 'rxjs';

import { setUpProgress } from '../../../rules/set-up';
import { whileShown } from '../../components/while-shown';
import { LocationService } from '../../services/location/location.service';
import { ThemeService } from '../../services/theme/theme.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';
import { WIZARD_STEPS } from './wizard-steps';
import { WizardService } from './wizard.service';

/** Leads the staff of a new business through its set-up, one slide for each step. */
@Component({ standalone: false, templateUrl: './wizard.page.html', styleUrl: './wizard.page.scss', providers: [WizardService] })
export class WizardPage {
  readonly wizard = inject(WizardService);
  readonly steps = WIZARD_STEPS;

  constructor() {
    const theme = inject(ThemeService);
    const zuvo = inject(ZuvoService);
    inject(LocationService).getLocation(); // the map may begin there
    whileShown(() => {
      theme.splitDisabled = true;
      void zuvo.getAssets(); // and with them the packages
      return new Subscription(() => theme.placeMenus());
    });
  }

  returnProgress(): number {
    return setUpProgress(this.wizard.staffDisplay);
  }
}

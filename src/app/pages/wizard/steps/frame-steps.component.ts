import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { WIZARD_RULE } from '../../../../records/theme';
import { AnalyticsService } from '../../../services/analytics/analytics.service';
import { logged } from '../../../services/logged';
import { ThemeService } from '../../../services/theme/theme.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { WizardService } from '../wizard.service';

@Component({
  selector: 'app-welcome-step',
  standalone: false,
  template: `
    <app-wizard-step title="Welcome" flag="wizardIntro">
      <ion-item lines="none"
        ><ion-label>
          This wizard will help you get your app up and running in less than 5 minutes. Once you're done with the wizard, you can customize
          every aspect of your app. Press "Get Started" below to begin.
        </ion-label></ion-item
      >
      <ion-button button (click)="wizard.complete('wizardIntro')"><ion-icon slot="start" name="play" />Get Started</ion-button>
    </app-wizard-step>
  `,
})
export class WelcomeStepComponent {
  readonly wizard = inject(WizardService);
}

/** Sends staff on to the control centre, where they land from now on. */
@Component({
  selector: 'app-finish-step',
  standalone: false,
  template: `
    <app-wizard-step title="Finish" flag="wizardLessons">
      <ion-item lines="none"
        ><ion-label
          >Well done. You have completed the setup wizard. Press finish to continue learning and setting up your app.</ion-label
        ></ion-item
      >
      <ion-button button (click)="wizardLessons()"><ion-icon slot="start" name="checkmark-circle" />Finish</ion-button>
    </app-wizard-step>
  `,
})
export class FinishStepComponent {
  private readonly wizard = inject(WizardService);
  private readonly analytics = inject(AnalyticsService);
  private readonly nav = inject(NavController);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);

  async wizardLessons(): Promise<void> {
    this.wizard.mark('wizardLessons');
    void logged(this.analytics.store(this.analytics.returnLogs()));
    await this.ui.busy(new Promise((later) => setTimeout(later, 3000)), 'Completing setup... ');
    await this.nav.navigateRoot('/controls');
    void logged(this.endFirstRun());
    const message = 'Press (?) to continue learning. Also, consider bookmarking this page for future reference.';
    await this.ui.presentAlert('Welcome to App Controls', null, message);
  }

  /** A look that was tried and not saved holds the menus' switches too, so they are set there. */
  private async endFirstRun(): Promise<void> {
    const { theme } = this;
    const place = theme.homepages.map(({ route }) => route).lastIndexOf(WIZARD_RULE.route);
    theme.redefinedVariables = { ...theme.redefinedVariables, booleanfeaturemenuhidden: false, booleanutilitymenuhidden: false };
    const homepages = theme.homepages.filter((_, index) => index !== place);
    await Promise.all([theme.saveNavigation({ homepages }), theme.saveThemeChanges()]);
  }
}

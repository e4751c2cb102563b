import { Component, inject } from '@angular/core';

import { environment } from '../../../../environments/environment';
import { APP_LINK } from '../../../../records/app-link';
import { linkIdOf } from '../../../../rules/set-up';
import { CopiesService } from '../../../services/device/copies.service';
import { Device } from '../../../services/device/device.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { ZuvoService } from '../../../services/zuvo/zuvo.service';
import { WizardService } from '../wizard.service';

@Component({
  selector: 'app-app-link-step',
  standalone: false,
  templateUrl: './app-link-step.component.html',
  styles: `
    .must {
      margin: 12px 16px 0;
    }
  `,
})
export class AppLinkStepComponent {
  private readonly copies = inject(CopiesService);
  private readonly device = inject(Device);
  private readonly ui = inject(UiFeedbackService);
  private readonly wizard = inject(WizardService);
  private readonly zuvo = inject(ZuvoService);
  readonly host = `${environment.zuvoLinkDomain}/`;
  linkId: string | null = null;
  checkingLink = false;
  linkUnavailable = false;

  constructor() {
    this.useAppNameForLink();
  }

  useAppNameForLink(): void {
    void this.checkLink(linkIdOf(environment.appName));
  }

  /** Of several answers only that for the present text counts. */
  async checkLink(link: string | null): Promise<void> {
    this.linkId = link;
    this.checkingLink = !!link;
    this.linkUnavailable = false;
    if (!link) return;
    const taken = await this.zuvo.isTaken(link).catch((error: unknown) => console.error(error));
    if (link !== this.linkId) return;
    this.checkingLink = false;
    this.linkUnavailable = taken === true;
  }

  async createLink(): Promise<void> {
    const { linkId } = this;
    const { appName, firebaseConfig } = environment;
    const description = 'Welcome to our app. Press to select the platform you would link to access on.';
    const link = { ...APP_LINK.blank(), appName, description, firebaseProject: firebaseConfig.projectId, linkId, uid: this.zuvo.appId };
    const address = this.host + linkId;
    const adding = this.zuvo.addLink(link);
    const copied = this.copies.copy(adding.then((outcome) => (outcome === 'added' ? address : Promise.reject(new Error(outcome)))));
    const outcome = await adding;
    if (outcome === 'added') await this.tell(address, await copied);
    else if (outcome === 'taken') this.linkId = null;
  }

  private async tell(address: string, isCopied: boolean): Promise<void> {
    const title = 'Applink Created';
    if (isCopied) {
      const message = `Your sharable link (${address}) has been copied to your clipboard ready to share with customers.`;
      await this.ui.ask(title, null, ['Open Link', 'Continue Wizard'], message, (answer) => {
        if (answer === 'Open Link') void this.device.openWindow(address);
      });
    } else await this.ui.ask(title, null, ['Ok'], `Your sharable link (${address}) is now available for use.`);
    this.wizard.complete('wizardAppLink', 'merge');
  }
}

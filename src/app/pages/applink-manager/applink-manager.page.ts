import { Component, inject } from '@angular/core';

import { environment } from '../../../environments/environment';
import { APP_LINK, APP_LINK_MODES } from '../../../records/app-link';
import { PlatformDatabase } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** The short addresses under which the business shares its app. */
@Component({ standalone: false, templateUrl: './applink-manager.page.html' })
export class ApplinkManagerPage {
  readonly zuvo = inject(ZuvoService);
  private readonly database = inject(PlatformDatabase);
  private readonly ui = inject(UiFeedbackService);
  readonly modes = APP_LINK_MODES;
  readonly host = new URL(environment.zuvoLinkDomain).host;
  newLink = this.blankLink();

  private blankLink() {
    return { ...APP_LINK.blank(), uid: this.zuvo.appId };
  }

  /** An address belongs to one app of the whole platform. */
  async addLink(): Promise<void> {
    const { linkId } = this.newLink;
    let taken = false;
    const add = async () => {
      taken = (await this.database.count(APP_LINK.path, { where: [['linkId', '==', linkId]] })) > 0; // never from this device's copy
      if (taken) return;
      await this.database.replace(`${APP_LINK.path}/${this.database.newId()}`, this.newLink);
      this.newLink = this.blankLink();
      await this.zuvo.getLinks();
    };
    await this.ui.report(this.ui.busy(add()));
    if (!taken) return;
    this.newLink.linkId = null;
    await this.ui.presentAlert('Not Available', null, 'Your proposed link is already taken. Please try another.');
  }

  async deleteLink(id: string | null): Promise<void> {
    const work = this.database.remove(`${APP_LINK.path}/${id}`).then(() => this.zuvo.getLinks());
    await this.ui.report(this.ui.busy(work));
  }
}

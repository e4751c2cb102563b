import { Component, inject } from '@angular/core';

import { environment } from '../../../environments/environment';
import { APP_LINK, APP_LINK_MODES } from '../../../records/app-link';
import { MakerDatabase } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** The short addresses under which the business shares its app. */
@Component({ standalone: false, templateUrl: './applink-manager.page.html' })
export class ApplinkManagerPage {
  readonly zuvo = inject(ZuvoService);
  private readonly database = inject(MakerDatabase);
  private readonly ui = inject(UiFeedbackService);
  readonly modes = APP_LINK_MODES;
  readonly host = new URL(environment.zuvoLinkDomain).host;
  newLink = this.blankLink();

  constructor() {
    guardDraft(() => !!(this.newLink.linkId || this.newLink.description));
  }

  private blankLink() {
    return { ...APP_LINK.blank(), uid: this.zuvo.appId };
  }

  async addLink(): Promise<void> {
    const outcome = await this.zuvo.addLink(this.newLink);
    if (outcome === 'added') this.newLink = this.blankLink();
    else if (outcome === 'taken') this.newLink.linkId = null;
  }

  async deleteLink(id: string | null): Promise<void> {
    if (!(await this.ui.confirmDelete('link'))) return;
    const work = this.database.remove(`${APP_LINK.path}/${id}`).then(() => this.zuvo.getLinks());
    await this.ui.report(this.ui.busy(work));
  }
}

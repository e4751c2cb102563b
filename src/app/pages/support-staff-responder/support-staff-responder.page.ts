import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { switchMap } from 'rxjs';

import { staffMessage, supportPath } from '../../../records/support-message';
import { type ChatLine } from '../../../rules/chat';
import { chat, type ChatDraft } from '../../components/chat/chat';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { SupportService } from '../../services/support/support.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The staff's side of the chat, with the customer who was picked before. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Support Messaging" back="supportStaffIndex">
      <ion-button end icon="contact" aria-label="Customer" (click)="toUser()" />
      <app-chat [chat]="chat" />
    </app-staff-page>
  `,
})
export class SupportStaffResponderPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly pickers = inject(Pickers);
  private readonly support = inject(SupportService);
  private readonly ui = inject(UiFeedbackService);
  private readonly request = this.support.subjectOsSupportRequest;
  private readonly path = supportPath(this.request?.uid ?? '');

  readonly chat = chat({
    read: () => this.open(),
    thread: () => `${this.path} ${this.auth.uid}`, // the customer may use the same device
    send: (draft) => this.send(draft),
    types: ['image'],
    pickImage: () => this.pickers.media('image'),
    remove: (line) => this.delete(line),
    times: true,
  });

  private open() {
    const { request } = this;
    if (request)
      return this.auth.account.pipe(switchMap((viewer) => this.support.follow(request.uid, viewer ?? '', { orderBy: ['sentAt'] })));
    void this.nav.navigateBack('/supportStaffIndex', { replaceUrl: true }); // the page was loaded anew
    return null;
  }

  private send({ type, content }: ChatDraft): Promise<void> | null {
    const { userObject: sender } = this.auth;
    return sender && this.request && this.support.send(staffMessage(sender, this.request, content, new Date(), type));
  }

  async delete({ id }: ChatLine): Promise<void> {
    if (await this.ui.confirm('Delete', null, 'Delete')) await this.ui.report(this.database.remove(`${this.path}/${id}`));
  }

  toUser(): void {
    void this.nav.navigateForward(`/controls/users/${this.request?.uid}`);
  }
}

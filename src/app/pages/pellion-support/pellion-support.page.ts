import { Component, inject, viewChild } from '@angular/core';
import { map, switchMap } from 'rxjs';

import { environment } from '../../../environments/environment';
import { makerMessagesPath, type MakerSupportMessage } from '../../../records/maker-message';
import { makerLine } from '../../../rules/chat';
import { personName } from '../../../rules/person';
import { chat, type ChatDraft } from '../../components/chat/chat';
import { ChatComponent } from '../../components/chat/chat.component';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { MakerDatabase } from '../../services/database/database.service';
import { Pickers } from '../../services/overlays/pickers.service';

/** The one thread that all staff share with the maker of the app. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Support" [titlePress]="scrollToBottom">
      <app-chat [chat]="chat"><div class="empty">Get support from Zuvora anytime.</div></app-chat>
    </app-staff-page>
  `,
})
export class PellionSupportPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(MakerDatabase);
  private readonly links = inject(LinksService);
  private readonly pickers = inject(Pickers);
  private readonly thread = viewChild.required(ChatComponent);
  private readonly path = makerMessagesPath(environment.zuvoId);

  readonly chat = chat({
    read: () =>
      this.auth.account.pipe(
        switchMap((viewer) =>
          this.database
            .liveList<MakerSupportMessage>(this.path)
            .pipe(map((messages) => messages.map((message) => makerLine(message, viewer)))),
        ),
        map((lines) => lines.sort((one, other) => +(one.sentAt ?? 0) - +(other.sentAt ?? 0))),
      ),
    thread: () => this.path,
    send: (draft) => this.send(draft),
    open: ({ text, media }) => (media ? this.pickers.preview(text, { type: media }) : this.links.followIn(text)),
  });

  readonly scrollToBottom = (): void => this.thread().toLatest();

  /** The connection knows no user: who writes stands in the message. */
  private send({ content }: ChatDraft): Promise<void> | null {
    const { userObject: user, uid } = this.auth;
    if (!user || !uid) return null;
    const message: MakerSupportMessage = {
      id: null,
      type: 'text',
      content,
      uid: environment.zuvoId,
      name: personName(user),
      profileImage: null,
      sentAt: new Date(),
      storeLid: user.activeLocation,
      userUid: uid,
    };
    return this.database.deliver([{ act: 'replace', path: `${this.path}/${this.database.newId()}`, record: message }]);
  }
}

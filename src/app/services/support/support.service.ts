import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';

import { type SupportMessage, supportPath } from '../../../records/support-message';
import type { SupportRequest } from '../../../records/support-request';
import type { Query } from '../../../records/stored';
import { type ChatLine, chatLine } from '../../../rules/chat';
import { Database } from '../database/database.service';

/** The threads between customers and the business, and the customer whose thread staff have opened. */
@Injectable({ providedIn: 'root' })
export class SupportService {
  private readonly database = inject(Database);

  subjectOsSupportRequest: SupportRequest | null = null;

  /** The messages of a customer's thread as the viewer sees them. */
  follow(uid: string, viewer: string, query: Query): Observable<ChatLine[]> {
    return this.database
      .liveList<SupportMessage>(supportPath(uid), query)
      .pipe(map((messages) => messages.map((message) => chatLine(message, viewer))));
  }

  /** Into the thread of the customer whom the message names. */
  send(message: SupportMessage): Promise<void> {
    const id = this.database.newId();
    return this.database.deliver([{ act: 'replace', path: `${supportPath(message.customerUid)}/${id}`, record: { ...message, id } }]);
  }
}

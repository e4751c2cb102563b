import { inject, Injectable } from '@angular/core';
import { debounceTime, EMPTY, filter, map, switchMap, tap } from 'rxjs';

import { type Notice, noticesPath } from '../../../records/notice';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import type { PushMessage, PushPort } from './push-port';
import { logged } from '../logged';

const TOKEN = 'pushToken';

/** Messages of one minute come one after the other, within so many milliseconds. */
const AT_ONCE = 100;

/** One machine has no push service: the backend lays messages down as records, and the open app shows those that nobody has seen. */
@Injectable({ providedIn: 'root' })
export class LocalPush implements PushPort {
  private readonly database = inject(Database);

  /** They may come once more before the database knows that they were seen. */
  private readonly shown = new Set<string | null>();

  readonly newTokens = EMPTY;
  readonly messages = inject(SignInService).account.pipe(
    switchMap((account) => {
      if (!account) return EMPTY;
      const path = noticesPath(account.uid);
      return this.database.liveList<Notice>(path, { where: [['seen', '==', false]] }).pipe(
        debounceTime(AT_ONCE),
        map((notices) => notices.filter(({ id }) => !this.shown.has(id))),
        filter((notices) => notices.length > 0),
        tap((notices) => this.note(path, notices)),
        map(inOne),
      );
    }),
  );

  async token(): Promise<string> {
    const token = localStorage.getItem(TOKEN) ?? this.database.newId();
    localStorage.setItem(TOKEN, token);
    return token;
  }

  /** Messages come by the user, so there is nothing more to do. */
  async join(): Promise<boolean> {
    return true;
  }

  async leave(): Promise<boolean> {
    return true;
  }

  private note(path: string, notices: Notice[]): void {
    for (const { id } of notices) this.shown.add(id);
    const seen = notices.map(({ id }) => ({ act: 'update' as const, path: `${path}/${id}`, record: { seen: true } }));
    void logged(this.database.commit(seen));
  }
}

/** There is one toast at a time, so what has come since the last visit shares it, the newest first. What came every day is said once. */
function inOne(notices: Notice[]): PushMessage {
  const inOrder = notices.sort((one, other) => other.sentAt.getTime() - one.sentAt.getTime());
  const [first, ...others] = new Map(inOrder.map((notice) => [`${notice.title} : ${notice.body}`, notice])).values();
  const body = [first.body, ...others.map(({ title, body }) => `${title} : ${body}`)].join('\n');
  return { title: first.title, body, route: others.length ? null : first.route, tapped: false };
}

import { inject } from '@angular/core';
import { distinctUntilChanged, firstValueFrom, fromEvent, interval, map, type Subscription } from 'rxjs';

import { type ContentEngagement, engagementPath } from '../../../records/content';
import { Database } from '../database/database.service';
import { Raise } from '../database/raise';
import { SignInService } from '../firebase/sign-in.service';
import { logged } from '../logged';

/** What is being read, watched or worked through. */
export type Engaged = Pick<ContentEngagement, 'title'> & { id: string };

/**
 * Notes how long the user has had something open and what he did with it, held in a field of the page. What is stored is never written over:
 * seconds are added to it, and what was completed before stays so.
 */
export class EngagementTracker {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);

  private subject: Engaged | null = null;
  /** Null when it is known that there is no record yet, undefined while nothing is known. */
  private stored: Pick<ContentEngagement, 'complete' | 'ctaClicked'> | null | undefined;
  private seconds = 0;
  /** What the user did here since the last write. */
  private done: Partial<Pick<ContentEngagement, 'complete' | 'ctaClicked'>> = {};

  /** Counts until it is ended: hand it to `whileShown`. `engaged` is asked every second and answers null while there is nothing to see. */
  follow(engaged: () => Engaged | null): Subscription {
    const reader = this.signIn.account.pipe(
      map((account) => account?.uid),
      distinctUntilChanged(),
    );
    // Whoever signs in while it is open begins with nothing of what somebody else has read.
    const counting = reader.subscribe(() => {
      Object.assign(this, { subject: null, stored: undefined, seconds: 0, done: {} });
      this.look(engaged());
    });
    counting.add(
      interval(1000).subscribe(() => {
        this.look(engaged());
        if (engaged() && document.visibilityState === 'visible') this.seconds++;
      }),
    );
    // A window that is closed leaves no page: what was counted is stored when it disappears.
    counting.add(fromEvent(document, 'visibilitychange').subscribe(() => document.visibilityState === 'hidden' && this.store()));
    counting.add(() => {
      this.look(engaged());
      this.store();
    });
    return counting;
  }

  get completed(): boolean {
    return this.done.complete ?? this.stored?.complete ?? false;
  }

  complete(complete = true): void {
    this.done.complete = complete;
  }

  clicked(route: string): void {
    this.done.ctaClicked = route;
  }

  private look(engaged: Engaged | null): void {
    if (!engaged) return;
    const other = engaged.id !== this.subject?.id;
    if (other) this.store();
    this.subject = engaged;
    if (other) void logged(this.read(engaged.id));
  }

  private async read(id: string): Promise<void> {
    this.stored = undefined;
    const path = await this.pathOf(id);
    const stored = path ? await this.database.read<ContentEngagement>(path) : undefined;
    if (id === this.subject?.id && this.stored === undefined) this.stored = stored; // else it was written since
  }

  /** What was counted and done so far. Leaving the page does the same. */
  store(): void {
    const { subject, seconds, done, stored } = this;
    if (!subject) return;
    this.seconds = 0;
    this.done = {};
    const blank = { complete: false, ctaClicked: null };
    const record = { ...(stored === null && blank), ...done, ...subject, time: new Raise(seconds), date: new Date() };
    this.stored = { ...blank, ...stored, ...done };
    void logged(this.write(subject.id, record));
  }

  private async write(id: string, record: object): Promise<void> {
    const path = await this.pathOf(id);
    if (path) await this.database.merge(path, record);
  }

  /** The user's own record arrives late; who is signed in is known before. Nothing is kept of visitors. */
  private async pathOf(id: string): Promise<string | null> {
    const account = await firstValueFrom(this.signIn.account);
    return account && `${engagementPath(account.uid)}/${id}`;
  }
}

export const engagementTracker = (): EngagementTracker => new EngagementTracker();

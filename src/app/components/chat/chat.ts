import { DestroyRef, inject, signal } from '@angular/core';
import type { Observable, Subscription } from 'rxjs';

import type { ChatLine } from '../../../rules/chat';
import { Outgoing } from '../../services/database/outgoing.service';
import { NOT_SENT_YET, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { Unsent } from '../../services/unsent/unsent.service';
import { whileShown } from '../while-shown';

type Type = Exclude<NonNullable<ChatLine['type']>, 'media'>;

/** A message before it is sent: a text, the address of a picture, or the start of an appointment in ISO 8601. */
export interface ChatDraft {
  type: Type;
  content: string;
}

export interface ChatDiffers {
  /** The messages, oldest first, or so many of the newest ones; nothing while there is no thread to follow. */
  read: (limit: number) => Observable<ChatLine[]> | null;
  /** How many messages are shown at first; without it all are. */
  first?: number;
  /** Names the thread, for what could not be sent. */
  thread: () => string;
  /** Null when something is missing: what was written then stays. */
  send: (draft: ChatDraft) => Promise<unknown> | null;
  /** What can be sent beside texts. */
  types?: readonly Type[];
  pickImage?: () => Promise<string | null>;
  /** What a tap on a text or a picture does. */
  open?: (line: ChatLine) => unknown;
  remove?: (line: ChatLine) => unknown;
  addToCalendar?: (line: ChatLine) => unknown;
  /** Whether the time stands under each message. */
  times?: boolean;
}

const MORE = 40;

const blank = (): ChatDraft => ({ type: 'text', content: '' });

/** A thread of messages with its composer, held in a field of the page. */
export class Chat {
  private readonly ui = inject(UiFeedbackService);
  private readonly unsent = inject(Unsent);
  private readonly outgoing = inject(Outgoing);
  private readonly reopen: () => void;
  private limit: number;
  private isLeft = false;
  /** Null until the first answer. */
  readonly lines = signal<ChatLine[] | null>(null);
  draft = blank();

  constructor(readonly differs: ChatDiffers) {
    this.limit = differs.first ?? Infinity;
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      const { draft } = this; // half a message waits for whoever comes back
      if (draft.content && draft.type === 'text') this.unsent.keep(differs.thread(), draft);
    });
    this.reopen = whileShown((): Subscription | undefined =>
      differs.read(this.limit)?.subscribe((lines) => {
        this.lines.set(lines);
        this.takeBack();
      }),
    );
  }

  get mayHaveMore(): boolean {
    return this.lines()?.length === this.limit;
  }

  showMore(): void {
    this.limit += MORE;
    this.reopen();
  }

  /** The types that the composer could change to. */
  get others(): Type[] {
    return ['text' as const, ...(this.differs.types ?? [])].filter((type) => type !== this.draft.type);
  }

  /** Said under a message that waits for the connection. */
  mark({ id }: ChatLine): string | null {
    return this.outgoing.waits(id) ? NOT_SENT_YET : null;
  }

  changeTypeTo(type: Type): void {
    this.draft = { type, content: type === 'appointment' ? new Date().toISOString() : '' };
  }

  async sendImage(): Promise<void> {
    const { draft } = this;
    draft.content = (await this.differs.pickImage?.()) ?? draft.content;
  }

  /** The composer is free at once; what is refused returns to it as soon as it is empty. */
  sendMessage(): void {
    const { draft } = this;
    const sending = draft.content ? this.differs.send(draft) : null;
    if (!sending) return;
    const thread = this.differs.thread();
    this.draft = blank();
    this.takeBack();
    sending.catch((error: unknown) => {
      console.error(error);
      this.unsent.keep(thread, draft);
      this.takeBack();
      void this.ui.presentToast('Your message was not sent. Please try again.', 3000);
    });
  }

  private takeBack(): void {
    if (!this.isLeft && !this.draft.content) this.draft = this.unsent.take<ChatDraft>(this.differs.thread()) ?? this.draft;
  }
}

export const chat = (differs: ChatDiffers): Chat => new Chat(differs);

import { Component, effect, ElementRef, input, viewChild } from '@angular/core';

import type { ChatLine } from '../../../rules/chat';
import { linkIn } from '../../../rules/links';
import type { Chat } from './chat';

const ICONS = { text: 'text', image: 'image', appointment: 'calendar' } as const;
/** Files that are not shown in the thread itself. */
const FILES = { image: 'images', video: 'videocam', audio: 'mic' } as const;
const LABELS = { text: 'Text', image: 'Image', appointment: 'Appointment' } as const;

/**
 * A thread of messages with its composer, as high as the content of its page. What is marked `appointment` chooses the time of a proposal; all
 * else inside stands in place of an empty thread.
 */
@Component({ selector: 'app-chat', standalone: false, templateUrl: './chat.component.html', styleUrl: './chat.component.scss' })
export class ChatComponent {
  readonly chat = input.required<Chat>();
  private readonly thread = viewChild.required<ElementRef<HTMLElement>>('thread');
  readonly icons = ICONS;
  readonly labels = LABELS;
  readonly files = FILES;

  constructor() {
    let last: string | null = null;
    effect(() => {
      const latest = this.chat().lines()?.at(-1)?.id ?? null;
      if (latest !== last) this.toLatest(); // a new message shows, whatever was being read
      last = latest;
    });
  }

  toLatest(): void {
    this.thread().nativeElement.scrollTop = 0;
  }

  /** At a desk the key sends; with Shift, and on a phone's keyboard, it begins a new line. */
  enter(event: Event): void {
    const { shiftKey, isComposing } = event as KeyboardEvent; // in some languages the key ends a word
    if (shiftKey || isComposing || !matchMedia('(hover: hover) and (pointer: fine)').matches) return;
    event.preventDefault();
    if (this.chat().draft.content) this.chat().sendMessage();
  }

  /** Marks texts that a tap follows. */
  leads({ text }: ChatLine): boolean {
    return !!this.chat().differs.open && linkIn(text) !== null;
  }
}

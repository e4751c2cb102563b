import { DestroyRef, inject } from '@angular/core';

const questions = new Set<() => boolean>();

/** Whether something would be lost with the window now. */
export const losesByClosing = (): boolean => [...questions].some((losing) => losing());

const ask = (event: Event) => losesByClosing() && event.preventDefault();

/** The browser asks before it closes the window while something would be lost with it. */
export function askBeforeClosing(losing: () => boolean): void {
  questions.add(losing);
  addEventListener('beforeunload', ask);
  inject(DestroyRef).onDestroy(() => questions.delete(losing));
}

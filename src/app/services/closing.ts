import { DestroyRef, inject } from '@angular/core';

/** The browser asks whoever closes or reloads the window while something would be lost with it. */
export function askBeforeClosing(losing: () => boolean): void {
  const ask = (event: Event) => losing() && event.preventDefault();
  addEventListener('beforeunload', ask);
  inject(DestroyRef).onDestroy(() => removeEventListener('beforeunload', ask));
}

/** Whether something would be lost with the window now, for phones that don't ask. */
export const losesByClosing = (): boolean => !dispatchEvent(new Event('beforeunload', { cancelable: true }));

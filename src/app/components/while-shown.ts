import { DestroyRef, ElementRef, inject } from '@angular/core';
import type { Subscription } from 'rxjs';

/**
 * Runs `open` each time the page is shown, ends it when the page is left. Ionic tells the page's element, so no page needs hooks. It tells so
 * only when the way in is prepared: what does nothing but read may begin `atOnce`, with the page.
 */
export function whileShown(open: () => Subscription | undefined, { atOnce = false } = {}): () => void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let running: Subscription | undefined;
  const end = () => {
    running?.unsubscribe();
    running = undefined;
  };
  const start = () => {
    end();
    running = open();
  };
  let begun = atOnce;
  const enter = () => {
    if (!begun) start();
    begun = false;
  };
  if (atOnce) start();
  page.addEventListener('ionViewWillEnter', enter);
  page.addEventListener('ionViewWillLeave', end);
  inject(DestroyRef).onDestroy(end);
  return start; // runs it again, for a changed query
}

import { DestroyRef, ElementRef, inject } from '@angular/core';
import type { Subscription } from 'rxjs';

/** Runs `open` each time the page is shown, ends it when the page is left. Ionic tells the page's element, so no page needs hooks. */
export function whileShown(open: () => Subscription | undefined): () => void {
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
  page.addEventListener('ionViewWillEnter', start);
  page.addEventListener('ionViewWillLeave', end);
  inject(DestroyRef).onDestroy(end);
  return start; // runs it again, for a changed query
}

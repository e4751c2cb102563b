import { afterNextRender, Directive, ElementRef, inject, Injector } from '@angular/core';

/** The handle of a row is a button for the keyboard. */
@Directive({
  selector: 'ion-reorder',
  standalone: false,
  host: { tabindex: '0', role: 'button', 'aria-label': 'Move with the arrow keys' },
})
export class ReorderHandleDirective {}

/** The arrow keys move a row by its handle, as if it had been dragged. */
@Directive({
  selector: 'ion-reorder-group',
  standalone: false,
  host: { '(keydown.arrowup)': 'step($event, -1)', '(keydown.arrowdown)': 'step($event, 1)' },
})
export class ReorderKeysDirective {
  private readonly group = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  step(event: Event, by: number): void {
    const handle = (event.target as Element).closest<HTMLElement>('ion-reorder');
    const rows = Array.from(this.group.children);
    const from = rows.findIndex((row) => row.contains(handle));
    if (!handle || !rows[from + by]) return;
    event.preventDefault();
    event.stopPropagation(); // a list may stand in a row of another
    const detail = { from, to: from + by, complete: () => {} };
    this.group.dispatchEvent(new CustomEvent('ionReorderEnd', { detail }));
    afterNextRender(() => handle.focus(), { injector: this.injector }); // a row that moves loses it
  }
}

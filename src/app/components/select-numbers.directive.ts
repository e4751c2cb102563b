import { Directive, ElementRef, inject } from '@angular/core';

/** What stands in a number field gives way to what is typed there: a 0 that stays makes 250 or 025 of 25. Dialogs have such fields too. */
@Directive({ selector: 'ion-app', standalone: false })
export class SelectNumbersDirective {
  constructor() {
    const app = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    app.addEventListener('focusin', ({ target }) => {
      if (!(target instanceof HTMLInputElement) || !(target.type === 'number' || target.inputMode === 'decimal')) return;
      // A press puts the cursor somewhere, and ends as a click. A timer would be too late: the first digits may be typed by then.
      if (target.matches(':active')) app.addEventListener('click', () => target.select(), { capture: true, once: true });
      else target.select();
    });
  }
}

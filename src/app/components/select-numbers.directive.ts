import { Directive, ElementRef, inject } from '@angular/core';

/** What stands in a number field gives way to what is typed there: a 0 that stays makes 250 or 025 of 25. Dialogs have such fields too. */
@Directive({ selector: 'ion-app', standalone: false })
export class SelectNumbersDirective {
  constructor() {
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('focusin', ({ target }) => {
      if (!(target instanceof HTMLInputElement) || !(target.type === 'number' || target.inputMode === 'decimal')) return;
      const { value } = target;
      // The press that led here puts the cursor somewhere first. Who types at once must not see his first digits replaced by the next.
      setTimeout(() => value === target.value && target.select());
    });
  }
}

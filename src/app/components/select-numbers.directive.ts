import { Directive, ElementRef, inject } from '@angular/core';

/** What stands in a number field gives way to what is typed there: a 0 that stays makes 250 or 025 of 25. Dialogs have such fields too. */
@Directive({ selector: 'ion-app', standalone: false })
export class SelectNumbersDirective {
  constructor() {
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('focusin', ({ target }) => {
      const isNumber = target instanceof HTMLInputElement && (target.type === 'number' || target.inputMode === 'decimal');
      if (isNumber) setTimeout(() => target.select()); // the press that led here puts the cursor somewhere first
    });
  }
}

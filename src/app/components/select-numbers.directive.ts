import { Directive, ElementRef, inject } from '@angular/core';

/** What stands in a number field gives way to what is typed there: a 0 that stays makes 250 or 025 of 25. Dialogs have such fields too. */
@Directive({ selector: 'ion-app', standalone: false })
export class SelectNumbersDirective {
  constructor() {
    const app = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Who has looked something up in another window goes on where he was. Browsers leave the field active meanwhile, and give the focus back.
    let left: Element | null = null;
    window.addEventListener('blur', () => (left = document.activeElement));
    app.addEventListener('focusin', ({ target }) => {
      const isBack = target === left;
      left = null;
      if (isBack || !(target instanceof HTMLInputElement) || !(target.type === 'number' || target.inputMode === 'decimal')) return;
      // A press puts the cursor somewhere, or chooses some of the digits, and ends as a click. A timer would be too late: the first digits may
      // be typed by then.
      const whole = () => target.selectionStart === target.selectionEnd && target.select();
      if (target.matches(':active')) app.addEventListener('click', whole, { capture: true, once: true });
      else {
        target.select();
        // A dialog gives the focus to its field, which people press all the same before they type. Browsers undo a selection that is pressed
        // only after the click.
        const { value } = target;
        const again = () => target.value === value && target.select();
        app.addEventListener('click', (press) => press.target === target && setTimeout(again), { capture: true, once: true });
      }
    });
    // The wheel would count in the field that was typed in last, while it only brings the next one into sight. Browsers don't count where
    // nobody may write, and who goes on typing still can. Pages that staff write have such fields too.
    const rest = ({ target }: Event) => {
      if (!(target instanceof HTMLInputElement) || target.type !== 'number' || target.readOnly) return;
      target.readOnly = true;
      setTimeout(() => (target.readOnly = false));
    };
    app.addEventListener('wheel', rest, { capture: true, passive: true });
  }
}

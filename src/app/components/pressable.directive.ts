import { Directive, ElementRef, inject } from '@angular/core';

/** A chip that can be pressed is reached and pressed by the keyboard too; and the words of a row that holds buttons, so is none itself. */
@Directive({
  selector: 'ion-chip[role=button], ion-label[role=button]',
  standalone: false,
  host: { tabindex: '0', '(keydown.enter)': 'press($event)', '(keydown.space)': 'press($event)' },
})
export class PressableDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  press(event: Event): void {
    event.preventDefault();
    this.element.click();
  }
}

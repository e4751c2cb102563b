import { Directive, ElementRef, inject } from '@angular/core';

/** A chip that can be pressed is reached and pressed by the keyboard too. */
@Directive({
  selector: 'ion-chip[role=button]',
  standalone: false,
  host: { tabindex: '0', '(keydown.enter)': 'press($event)', '(keydown.space)': 'press($event)' },
})
export class ChipButtonDirective {
  private readonly chip = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  press(event: Event): void {
    event.preventDefault();
    this.chip.click();
  }
}

import { Component, ElementRef, inject, input, output } from '@angular/core';

/**
 * One thing to do with a row, uncovered by swiping it or pointing at it. The row closes first. A mouse leaves no focus behind, which would
 * keep the options in sight.
 */
@Component({
  selector: 'app-swipe-option',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    <ion-item-option class="ion-focusable" [color]="color()" [title]="label()" (mousedown)="$event.preventDefault()" (click)="run($event)"
      ><ion-icon slot="icon-only" [attr.aria-label]="label()" [name]="icon()" /><span
        slot="bottom"
        aria-hidden="true"
        [attr.data-label]="label()"
      ></span
    ></ion-item-option>
  `,
})
export class SwipeOptionComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly label = input.required<string>();
  readonly icon = input.required<string>();
  readonly color = input<string>();
  readonly press = output();

  run({ detail: clicks }: MouseEvent): void {
    if (clicks > 1) return; // under a mouse the option stays where it was: a double click is one step, not two
    void this.element.closest('ion-item-sliding')?.close();
    this.press.emit();
  }
}

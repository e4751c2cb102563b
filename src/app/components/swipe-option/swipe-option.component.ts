import { Component, ElementRef, inject, input, output } from '@angular/core';

/** One thing to do with a row, uncovered by swiping it. The row closes first. */
@Component({
  selector: 'app-swipe-option',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    <ion-item-option [color]="color()" (click)="run()"
      ><ion-icon slot="icon-only" [attr.aria-label]="label()" [name]="icon()"
    /></ion-item-option>
  `,
})
export class SwipeOptionComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly label = input.required<string>();
  readonly icon = input.required<string>();
  readonly color = input<string>();
  readonly press = output();

  run(): void {
    void this.element.closest('ion-item-sliding')?.close();
    this.press.emit();
  }
}

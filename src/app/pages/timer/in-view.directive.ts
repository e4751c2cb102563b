import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** Brings its element to the middle of the screen whenever it becomes the present one. */
@Directive({ selector: '[appInView]', standalone: false })
export class InViewDirective {
  readonly appInView = input.required<boolean>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => this.appInView() && element.scrollIntoView({ block: 'center', behavior: 'smooth' }));
  }
}

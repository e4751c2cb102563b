import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** A button that is an icon alone: `<ion-button icon="trash" aria-label="Delete" (click)="…" />`. */
@Directive({ selector: 'ion-button[icon]', standalone: false })
export class IconButtonDirective {
  readonly icon = input.required<string | null | undefined>();

  constructor() {
    const button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const drawn = document.createElement('ion-icon');
    drawn.slot = 'icon-only';
    drawn.ariaHidden = 'true';
    button.append(drawn);
    if (!button.hasAttribute('fill')) button.setAttribute('fill', 'clear');
    effect(() => {
      drawn.setAttribute('name', this.icon() ?? '');
      button.title = button.getAttribute('aria-label') ?? button.title; // a mouse that rests on the icon learns what it does
    });
  }
}

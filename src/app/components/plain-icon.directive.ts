import { Directive, ElementRef, inject, OnInit } from '@angular/core';

/** An icon without a name of its own only decorates the words beside it, so screen readers pass it over. */
@Directive({ selector: 'ion-icon', standalone: false })
export class PlainIconDirective implements OnInit {
  private readonly icon = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnInit(): void {
    if (!this.icon.hasAttribute('aria-label')) this.icon.ariaHidden = 'true';
  }
}

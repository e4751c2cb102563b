import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** Tells screen readers whether a row or a button is open, pressed or the present one: the real button stands inside the kit's element. */
@Directive({
  selector: 'ion-item[aria-expanded], ion-item[aria-current], ion-button[aria-expanded], ion-button[aria-pressed]',
  standalone: false,
  host: { '[attr.aria-current]': 'ariaCurrent() || null' }, // for the styles
})
export class StateDirective {
  readonly ariaExpanded = input<boolean>(undefined, { alias: 'aria-expanded' });
  readonly ariaPressed = input<boolean>(undefined, { alias: 'aria-pressed' });
  readonly ariaCurrent = input<boolean | 'page'>(undefined, { alias: 'aria-current' });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const states = { 'aria-expanded': this.ariaExpanded(), 'aria-pressed': this.ariaPressed(), 'aria-current': this.ariaCurrent() };
      let frame = 0;
      const tell = () => {
        const button = element.shadowRoot?.querySelector('[part~=native]');
        if (!button)
          frame = requestAnimationFrame(tell); // the kit draws it a moment later
        else for (const [name, state] of Object.entries(states)) if (state !== undefined) button.setAttribute(name, String(state));
      };
      tell();
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }
}

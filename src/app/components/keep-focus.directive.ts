import { Directive, ElementRef, inject } from '@angular/core';

/** What may close over a page after the element that opened it has gone. */
const OVERLAYS = ['Modal', 'Popover', 'Alert', 'ActionSheet', 'Loading'];

/**
 * Keyboards and screen readers follow a change of page: they begin at the content of a new one, which can be scrolled at once and is called
 * by the page's title, and go on where they were on one that comes back. What lies over the pages, such as a question, keeps the focus.
 */
@Directive({ selector: 'ion-router-outlet', standalone: false })
export class KeepFocusDirective {
  private readonly outlet = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly places = new WeakMap<EventTarget, HTMLElement>();
  /** The one on show. */
  private page: HTMLElement | undefined;
  private started = false;

  constructor() {
    // The pages' own events do not bubble.
    this.outlet.addEventListener('ionViewWillLeave', ({ target }) => this.leave(target as HTMLElement), true);
    this.outlet.addEventListener('ionViewDidEnter', ({ target }) => this.enter(target as HTMLElement), true);
    for (const kind of OVERLAYS) addEventListener(`ion${kind}DidDismiss`, () => setTimeout(() => void this.begin()));
  }

  private leave(page: HTMLElement): void {
    this.started = true;
    if (page.contains(document.activeElement)) this.places.set(page, focused());
  }

  private enter(page: HTMLElement): void {
    this.page = page;
    const before = this.places.get(page);
    if (before?.isConnected && this.lost(page)) before.focus({ preventScroll: true });
    else void this.begin(this.started);
  }

  /** Leaves the focus where the browser begins on the first page, whose content the keyboard can scroll all the same. */
  private async begin(follow = true): Promise<void> {
    const { page } = this;
    const content = await page?.querySelector('ion-content')?.getScrollElement();
    if (!page || !content || !this.lost(page)) return;
    content.role = 'group';
    content.ariaLabel = page.querySelector('[role=heading][aria-level="1"], h1')?.textContent ?? null;
    content.tabIndex = 0;
    if (!follow) return;
    content.style.outline = 'none';
    content.addEventListener('blur', () => content.removeAttribute('tabindex'), { once: true });
    content.focus({ preventScroll: true });
  }

  /** The focus is on a page that has gone, or on the menu that led here. */
  private lost(page: HTMLElement): boolean {
    const { activeElement: at } = document;
    return !at || at === document.body || (this.outlet.contains(at) && !page.contains(at)) || !!at.closest('ion-menu');
  }
}

/** The element itself, also inside a component of the kit. */
function focused(): HTMLElement {
  let element = document.activeElement as HTMLElement;
  while (element.shadowRoot?.activeElement) element = element.shadowRoot.activeElement as HTMLElement;
  return element;
}

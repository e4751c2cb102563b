import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import { isRoute } from '../../../rules/links';
import { escaped } from '../../../rules/markup';
import { DeviceMap } from '../../services/device/device-map';
import { rendererMissed } from '../../services/updates/missed-part';
import { defineRareElements } from './rare-elements';

/** Fetched when a text needs it: most starts begin with one that was drawn before. */
const toMarkup = signal<((text: string) => string) | null>(null);
const fetchRenderer = () => import('../../services/markdown').then((file) => drawAtOnce(file.toMarkup));

/** The first screen as it was drawn last: it need not wait for the renderer, which a device may lack without a connection. */
const kept = new DeviceMap<{ text: string; markup: string }>('drawn');

// At a first visit the text would otherwise have to wait for it.
if (!kept.all().length) setTimeout(() => fetchRenderer().catch(() => {}));

/** For pages where something stands below a text: it would move down when the text arrives. They bring the renderer along. */
export const drawAtOnce = (renderer: (text: string) => string): void => toMarkup.set(renderer);

/** Some longer ones of customers would take Markdown minutes. */
const LONGEST = 10_000;

/** The markup of a customer's text. One that is too much for Markdown stands as it was written. */
function drawnOf(text: string, render: (text: string) => string): string {
  try {
    if (text.length <= LONGEST) return render(text);
  } catch {
    // thousands of quotes inside each other
  }
  return `<p>${escaped(text)}</p>`;
}

/**
 * Rich text. What staff have written passes through unchanged; a text that a customer has stored is `untrusted`, and what could act is taken
 * out of it, and with the class "lines" each of its lines stays one. Links that begin with "/" lead to a page of the app.
 */
@Component({
  selector: 'app-rich-text',
  standalone: false,
  template: '',
  // Kerning a word without end takes seconds, and nobody else's text may stop the screen.
  host: { '[innerHTML]': 'markup()', '(click)': 'follow($event)', '[style.font-kerning]': "untrusted() ? 'none' : null" },
  encapsulation: ViewEncapsulation.None,
  styles: `
    app-rich-text {
      display: block;
      img {
        max-width: 100%;
      }
      &.lines p {
        white-space: pre-line;
      }
      .videoWrapper {
        position: relative;
        height: 0;
        padding: 25px 0 56.25%;
      }
      .videoWrapper iframe {
        position: absolute;
        inset: 0;
        width: 100%;
        height: 100%;
      }
    }
  `,
})
export class RichTextComponent {
  private readonly sanitizer = inject(DomSanitizer);
  readonly text = input.required<string | null | undefined>();
  readonly untrusted = input(false, { transform: booleanAttribute });
  /** Names the place of a text that the next start will begin with. It must be one that everybody may read. */
  readonly keptAs = input<string | null>(null);

  /** Null while only the renderer could tell. */
  private readonly drawn = computed(() => {
    const text = String(this.text() ?? '');
    const render = toMarkup();
    if (render) return this.untrusted() ? drawnOf(text, render) : render(text);
    const last = kept.get(this.keptAs() ?? '');
    return last?.text === text ? last.markup : null;
  });
  /** A changed text takes the place of the last one when it is drawn too. */
  private readonly shown = linkedSignal<string | null, string>({
    source: this.drawn,
    computation: (drawn, last) => drawn ?? last?.value ?? '',
  });
  readonly markup = computed(() => {
    const markup = this.shown();
    return this.untrusted() ? markup : this.sanitizer.bypassSecurityTrustHtml(markup); // bound as a plain text, markup is sanitised
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      const [text, markup, place] = [this.text(), this.drawn(), this.keptAs()];
      if (markup === null) return void fetchRenderer().catch((error: unknown) => rendererMissed.next(error));
      if (text && place && toMarkup()) kept.set(place, { text, markup });
      defineRareElements(host);
      for (const icon of host.querySelectorAll('ion-icon:not([aria-label])')) icon.ariaHidden = 'true'; // as everywhere in the app
    });
  }

  follow(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href');
    if (!address || !isRoute(address)) return;
    event.preventDefault();
    document.dispatchEvent(new CustomEvent('routeTo', { detail: address }));
  }
}

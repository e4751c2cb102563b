import { DestroyRef, ElementRef, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';

import { askBeforeClosing } from '../closing';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Something that is being written, on a page or in a modal. */
interface Draft {
  place: Element;
  /** The address of the page. */
  page: string;
  changed: () => boolean;
}

/** A link with this `info` leads on from a page that stays as it is underneath. */
export const STAYS = 'stays';

/** What is being written and not stored yet. Whoever would lose it is asked first, at each way out of a page, of a modal and of the window. */
@Injectable({ providedIn: 'root' })
export class Unsaved {
  private readonly ui = inject(UiFeedbackService);
  private readonly theme = inject(ThemeService);
  private readonly router = inject(Router);
  private readonly drafts = new Set<Draft>();

  constructor() {
    askBeforeClosing(() => [...this.drafts].some(({ changed }) => changed()));
  }

  private get page(): string {
    return this.router.url.split('?')[0];
  }

  /** Until the answered function is called. */
  guard(place: Element, changed: () => boolean): () => void {
    const draft = { place, changed, page: this.page };
    this.drafts.add(draft);
    return () => this.drafts.delete(draft);
  }

  /** Whether a modal may close, or the page on screen when none is named. */
  async mayLeave(modal?: Element): Promise<boolean> {
    const ends = ({ place, page }: Draft) => (modal ? modal.contains(place) : page === this.page);
    const loses = !this.theme.locked && [...this.drafts].some((draft) => ends(draft) && draft.changed());
    return !loses || this.ui.confirm('Leave', 'What you have changed is not saved. Leave all the same?', 'Leave');
  }
}

/** For whatever a page or a modal writes: `changed` says whether leaving now would lose something. */
export function guardDraft(changed: () => boolean): void {
  const place = inject<ElementRef<Element>>(ElementRef).nativeElement;
  inject(DestroyRef).onDestroy(inject(Unsaved).guard(place, changed));
}

import { inject, signal, type WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';

/** What a page with several sides shows: as the address says in `mode`, and the same as before when it says nothing. */
export function routeMode(first: string): WritableSignal<string> {
  const mode = signal(first);
  inject(ActivatedRoute)
    .queryParamMap.pipe(takeUntilDestroyed())
    .subscribe((query) => mode.update((before) => query.get('mode') || before));
  return mode;
}

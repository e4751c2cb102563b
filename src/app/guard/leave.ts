import { inject } from '@angular/core';
import { type CanDeactivateFn, Router } from '@angular/router';

import { Overlays } from '../services/overlays/overlays.service';
import { STAYS, Unsaved } from '../services/unsaved/unsaved.service';

/** Stands behind every page: nobody loses what he is writing without being asked. */
export const leave: CanDeactivateFn<unknown> = () => {
  const { trigger, extras } = inject(Router).currentNavigation() ?? {};
  // The browser's way back first leads out of what lies on top of the page. A typed address has no state yet, and leads on.
  const closed = trigger === 'popstate' && inject(Overlays).closeTop();
  if (closed && history.state) return false;
  return extras?.info === STAYS || inject(Unsaved).mayLeave();
};

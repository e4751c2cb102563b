import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';

import { AuthService } from '../../services/auth/auth.service';
import { hasPage } from '../../services/has-page';
import { CONTROLS, type ControlTile, isOffered } from './control-tiles';

/** Where staff begin: one tile for each area of the business. */
@Component({ standalone: false, templateUrl: './staff-controls.page.html' })
export class StaffControlsPage {
  readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  readonly mode = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('mode') || null)));
  readonly lessons = hasPage('lessons/manager');
  readonly staffControlRows: ControlTile[][] = CONTROLS.map((row) => row.filter((tile) => isOffered(this.router, tile.route)));

  pressedHelp(): void {
    void this.nav.navigateForward('/lessons/manager?folder=fundamentals');
  }
}

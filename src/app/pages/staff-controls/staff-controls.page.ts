import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';

import { AuthService } from '../../services/auth/auth.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';
import { BUILD, CONTROLS, type ControlTile } from './control-tiles';

/** The maker answers late: until then nobody knows whether the apps for the stores were asked for. */
const PATIENCE = 4_000;

const STARTED = 'Your Android & iOS apps are now building. You will recieve email notifications as the apps are deployed.';

/** Where staff begin: one tile for each area of the business. */
@Component({ standalone: false, templateUrl: './staff-controls.page.html' })
export class StaffControlsPage {
  readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  private readonly zuvo = inject(ZuvoService);
  private readonly once = oneAtATime();
  readonly mode = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('mode') || null)));
  staffControlRows: ControlTile[][] = CONTROLS;

  constructor() {
    setTimeout(() => this.offerBuild(), PATIENCE);
  }

  private offerBuild(): void {
    const { appIndexObject: app } = this.zuvo;
    if (!app || app.submitted) return;
    const [first, ...others] = this.staffControlRows;
    this.staffControlRows = [[...first, BUILD], ...others];
  }

  pressedHelp(): void {
    void this.nav.navigateForward('/lessons/manager?folder=fundamentals');
  }

  /** The tile stays until the maker has taken the wish. */
  async submitApp(): Promise<void> {
    await this.once(async () => {
      await this.nav.navigateBack('/controls');
      if (await this.ui.busyIfSlow(this.zuvo.submitApp())) {
        this.staffControlRows = this.staffControlRows.map((row) => row.filter((tile) => tile !== BUILD));
        await this.ui.presentAlert('Building...', null, STARTED);
      } else if (!this.zuvo.appIndexObject) {
        await this.ui.presentAlert('Error', null, 'The platform that builds the apps does not answer, or does not know this app yet.');
      }
    });
  }
}

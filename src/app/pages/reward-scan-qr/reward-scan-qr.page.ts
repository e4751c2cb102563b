import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, startWith, take } from 'rxjs';

import type { RewardProgram } from '../../../records/reward-program';
import { stampedBy } from '../../../rules/rewards';
import { whileShown } from '../../components/while-shown';
import { CameraRefused, Scanner } from '../../services/device/scanner.service';
import { statusBar } from '../../services/device/status-bar';
import { logged } from '../../services/logged';
import { oneAtATime } from '../../services/one-at-a-time';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** A customer stamps himself with the code at the counter: read by the camera, or typed where there is none. One scan a visit. */
@Component({ standalone: false, templateUrl: './reward-scan-qr.page.html', styleUrl: './reward-scan-qr.page.scss' })
export class RewardScanQrPage {
  private readonly nav = inject(NavController);
  private readonly rewards = inject(RewardProgramsService);
  private readonly scanner = inject(Scanner);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  private readonly preview = viewChild.required<ElementRef<HTMLVideoElement>>('preview');
  /** The camera's picture has arrived. */
  seeing = false;
  typed = '';

  constructor() {
    whileShown(() => {
      statusBar.lightContent(false);
      const scan = this.scanner
        .read(this.preview().nativeElement)
        .pipe(take(1))
        .subscribe({
          next: (code) => this.codeCheck(code),
          error: (error: unknown) => (error instanceof CameraRefused ? this.permissionError() : console.error('Error is', error)),
        });
      scan.add(() => (this.seeing = false));
      return scan;
    });
  }

  /** What a scan leads to is there before the connection may go. */
  ionViewDidEnter(): void {
    void logged(import('../rewards-index/rewards-index.module'));
  }

  ionViewWillLeave(): void {
    statusBar.lightContent(this.theme.statusBarContentLight());
  }

  /** Stamps every programme that has this code. A mistyped one can be mended on the spot. */
  async codeCheck(code: string, typed = false): Promise<void> {
    const { rewards } = this;
    await firstValueFrom(
      rewards.changed.pipe(
        startWith(null),
        filter(() => !rewards.loading),
      ),
    );
    const programs = stampedBy(rewards.programs, code);
    const stamped = await Promise.all(programs.map((program) => this.stamp(program)));
    if (!programs.length) {
      const reason = 'The code you scanned was incorrect. No stamp can be added. Please try again.';
      await this.ui.ask('Scan Incomplete', reason, ['OK']);
    }
    if (programs.length ? stamped.some(Boolean) : !typed) await this.nav.navigateBack('/rewards');
  }

  async enter(): Promise<void> {
    const code = this.typed.trim();
    if (code) await this.once(() => this.codeCheck(code, true));
  }

  private stamp(program: RewardProgram): Promise<boolean> {
    const added = `A reward stamp was added to ${program.name}.`;
    return this.ui.report(this.rewards.addScannedStamp(program), ['Stamp Added', added], 'An error occurred.');
  }

  private async permissionError(): Promise<void> {
    const advice = 'Permission was denied. To scan barcodes and collect reward stamps please allow permission in your phones settings.';
    await this.ui.ask('Premission Error', null, ['Ok'], advice);
  }
}

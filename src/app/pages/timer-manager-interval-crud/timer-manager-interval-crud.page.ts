import { Component, ElementRef, inject, input, OnInit } from '@angular/core';

import { completed } from '../../../records/kind';
import { newInterval, type SequenceInterval } from '../../../records/sequence';
import { words } from '../../components/pipes/choices';
import { AuthService } from '../../services/auth/auth.service';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { modalResult } from '../../services/overlays/modal-result';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { ThemeService } from '../../services/theme/theme.service';

/** One step of a sequence. A given one is changed itself: the list behind the modal follows. */
@Component({ standalone: false, templateUrl: './timer-manager-interval-crud.page.html' })
export class TimerManagerIntervalCrudPage implements OnInit {
  readonly auth = inject(AuthService);
  readonly rewards = inject(RewardProgramsService);
  private readonly theme = inject(ThemeService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly mode = input<'add' | 'edit'>('add');
  readonly interval = input<SequenceInterval>();
  readonly result = modalResult<SequenceInterval, 'add' | 'edit' | 'delete'>();

  readonly types = ['timer', 'triggered'] as const;
  readonly displays = [{ value: null, label: 'None' }, ...words(['toast', 'alert'] as const)];
  readonly toastColors = words(['dark', 'light', 'medium', 'primary'] as const);
  readonly toastPositions = words(['bottom', 'middle', 'top'] as const);

  subjectInterval = newInterval(inject(GenerateIdService).generatePushID());
  showInstructions = false;
  showRewards = false;

  ngOnInit(): void {
    const given = this.interval();
    if (given) this.subjectInterval = Object.assign(given, completed(this.subjectInterval, given));
    if (this.mode() === 'add') this.element.closest('ion-modal')?.addEventListener('ionModalDidPresent', this.begin, { once: true });
    if (!this.theme.routeClipboard) return;
    this.subjectInterval.onStartRoute = this.theme.routeClipboard;
    this.theme.routeClipboard = null;
    this.showInstructions = true;
  }

  /** Somebody who writes a whole session needs no more than the keyboard: the name is typed at once, and Enter is the end of an interval. */
  private readonly begin = () => void this.element.querySelector('ion-input')?.setFocus();

  finish({ target }: Event): void {
    if (target instanceof HTMLInputElement) void this.result.close(this.mode(), this.subjectInterval);
  }
}

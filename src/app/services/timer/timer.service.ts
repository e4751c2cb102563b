import { Injectable } from '@angular/core';

export interface SequenceInterval {
  type: 'timer' | 'triggered';
  /** In seconds. */
  length: number;
  hideTime: boolean;
  showTimerbarOnStart: boolean;
  onStartRoute: string | null;
  triggerMessage: string | null;
}

export interface RunningSequence {
  id: string | null;
  intervals: SequenceInterval[];
  progressColor: string | null;
}

/** The interval timer that the bars show while one runs. Nothing starts one yet. */
@Injectable({ providedIn: 'root' })
export class TimerService {
  subjectTimer: RunningSequence | null = null;
  currentIntervalIndex: number | null = null;
  currentTimeRemaining = 0;
  timerDisplay = '00:00:00';
  /** Ends the current "triggered" interval. */
  triggerNext = false;

  async timerUtilityActionSheet(): Promise<void> {}
}

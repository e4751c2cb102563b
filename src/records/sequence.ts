import type { ContentCta } from './content';
import { type Audience, blankAudience, type RecordKind, type SettingsKind } from './kind';
import type { SoundKey } from './sounds';
import type { Stored } from './stored';

export const TIMER_COLOURS = ['primary', 'dark', 'medium', 'light', 'danger', 'success'] as const;
export type TimerColour = (typeof TIMER_COLOURS)[number];

/** One step of a sequence. What no comment explains says what it does in its name; nothing acts on the fields at the end. */
export interface SequenceInterval {
  /** Nothing relies on it: a duplicated interval has the same. */
  id: string;
  /** A "triggered" one lasts until somebody says that it is done. */
  type: 'timer' | 'triggered';
  name: string | null;
  /** In seconds. */
  length: number | null;
  triggerMessage: string | null;
  triggerColor: TimerColour | null;
  /** The message of a triggered interval has no button for the next one. */
  hideNavbarTrigger: boolean;
  onStartRoute: string | null;
  /** The description of the interval. */
  onStartMessage: string | null;
  infoMarkdown: string | null;
  /** Filled in the copy that is run. */
  complete: boolean;
  completeTime: Date | null;
  rewardPrograms: string[];
  rewardStamps: number | null;
  sound: SoundKey | null;
  vibration: boolean;
  displayMessage: 'toast' | 'alert' | null;
  /** Only for who has run the sequence less often than this; null and 0 set no limit. */
  displayMessageOnlyXTimes: number | null;
  alertTitle: string | null;
  toastMessage: string | null;
  toastColor: 'dark' | 'light' | 'medium' | 'primary';
  toastPosition: 'bottom' | 'middle' | 'top';
  /** In milliseconds; null and 0 keep it until the interval ends. */
  toastDuration: number | null;
  /** The message can be closed. */
  forceClose: boolean;
  /** Seconds at which the side menu at the end of the screen, or the one at its start, opens or closes. */
  utilityToggleTimes: (number | null)[];
  featureToggleTimes: (number | null)[];
  showTimerbarOnStart: boolean;
  hideTimerbarOnStart: boolean;
  hideTime: boolean;
  /** So many seconds before the end the countdown begins. */
  countdownToEnd: number | null;
  countdownSound: SoundKey | null;
  countdownVibration: boolean;

  hideNavbarFeatures: boolean;
  hideNavbarUtility: boolean;
  image: string | null;
  color: string | null;
  disableUtilityMenu: boolean;
  disableFeatureMenu: boolean;
  hideTimerbarToggle: boolean;
  hidePauseStop: boolean;
}

export const newInterval = (id: string, interval: Partial<SequenceInterval> = {}): SequenceInterval => ({
  id,
  type: 'timer',
  name: null,
  length: 0,
  triggerMessage: 'Next',
  triggerColor: 'primary',
  hideNavbarTrigger: false,
  onStartRoute: null,
  onStartMessage: null,
  infoMarkdown: null,
  complete: false,
  completeTime: null,
  rewardPrograms: [],
  rewardStamps: 0,
  sound: null,
  vibration: false,
  displayMessage: null,
  displayMessageOnlyXTimes: null,
  alertTitle: null,
  toastMessage: null,
  toastColor: 'dark',
  toastPosition: 'bottom',
  toastDuration: null,
  forceClose: false,
  utilityToggleTimes: [],
  featureToggleTimes: [],
  showTimerbarOnStart: false,
  hideTimerbarOnStart: false,
  hideTime: false,
  countdownToEnd: 0,
  countdownSound: null,
  countdownVibration: false,
  hideNavbarFeatures: false,
  hideNavbarUtility: false,
  image: null,
  color: null,
  disableUtilityMenu: false,
  disableFeatureMenu: false,
  hideTimerbarToggle: false,
  hidePauseStop: false,
  ...interval,
});

/** A session of timed steps that customers run, such as a workout. */
export interface Sequence extends Stored, Audience {
  index: number;
  groupId: string | null;
  name: string | null;
  description: string | null;
  /** A few words under the name in lists; no editor sets them. */
  type?: string;
  /** Chart links. */
  analysisUrls: string[];
  image: string | null;
  icon: string | null;
  completionRoute: string | null;
  completionMessage: string | null;
  completionSound: SoundKey | null;
  completionVibration: boolean;
  intervals: SequenceInterval[];
  /** Chosen in the editor, but nothing acts on them: units come from rules of the programmes, and from the intervals. */
  rewardPrograms: string[];
  addCompletionToCalendar: boolean;
  associateCompletionWithNote: boolean;
  /** Only notes of this collection are offered; null offers all. */
  noteCollection: string | null;
  displaySlides: boolean;
  slideFullHeight: boolean;
  inactiveColor: TimerColour | null;
  activeColor: TimerColour | null;
  contentColor: TimerColour | null;
  timerbarColor: TimerColour | null;
  progressColor: TimerColour | null;
  /** Customers may log a run by hand. */
  displayManualAdd: boolean;
  displayPlayCta: string | null;
  startColor: TimerColour | null;
  ctas: ContentCta[];
  /** The user group of those who have completed it. */
  addToGroup: string | null;
}

export const SEQUENCE: RecordKind<Sequence> = {
  path: 'sequences',
  noun: 'sequence',
  title: 'name',
  list: 'timer-manager',
  editor: 'timer-manager',
  help: 'sequences',
  asset: 'sequence',
  blank: () => ({
    id: null,
    index: 0,
    groupId: null,
    name: null,
    description: null,
    analysisUrls: [],
    image: null,
    icon: null,
    completionRoute: null,
    completionMessage: null,
    completionSound: null,
    completionVibration: true,
    intervals: [],
    rewardPrograms: [],
    addCompletionToCalendar: false,
    associateCompletionWithNote: false,
    noteCollection: null,
    ...blankAudience(),
    displaySlides: false,
    slideFullHeight: false,
    inactiveColor: null,
    activeColor: null,
    contentColor: null,
    timerbarColor: null,
    progressColor: null,
    displayManualAdd: false,
    displayPlayCta: 'Play',
    startColor: null,
    ctas: [],
    addToGroup: null,
  }),
};

export interface SequenceSettings {
  /** Customers may keep a bookmark of a sequence. */
  allowSave: boolean;
}

export const SEQUENCE_SETTINGS: SettingsKind<SequenceSettings> = {
  path: 'sequenceSettings/sequenceSettings',
  blank: () => ({ allowSave: false }),
};

import { inject, Injectable, Injector } from '@angular/core';
import type { ToastButton } from '@ionic/angular';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';

import type { CustomerNote } from '../../../records/customer-note';
import type { Sequence, SequenceInterval } from '../../../records/sequence';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import type { SoundKey } from '../../../records/sounds';
import type { Query } from '../../../records/stored';
import { completionTitle, intervalRewards, newCompletion } from '../../../rules/completions';
import { countsDown, elapsedText, lengthOf, menusToggled, type RunState, strokes, tick } from '../../../rules/timer';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { leadsOut, LinksService } from '../auth/links.service';
import { Database } from '../database/database.service';
import { statusBar } from '../device/status-bar';
import { vibrate } from '../device/vibrate';
import { wakefulScreen } from '../device/wakeful-screen';
import { GroupsService } from '../groups/groups.service';
import { logged } from '../logged';
import { Overlays } from '../overlays/overlays.service';
import { noteChoice } from '../overlays/windows';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { SmartAudioService } from '../smartAudio/smartAudio.service';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

const SECOND = 1000;
/** The id of the toast that an interval shows. */
const MESSAGE = 'interval-message';

/**
 * Runs one sequence at a time, whatever page is on the screen. Seconds are counted by the clock: those that a browser swallows while the page is
 * in the background are made up for, and nobody hears or sees any more what belonged to them.
 */
@Injectable({ providedIn: 'root' })
export class TimerService {
  private readonly injector = inject(Injector);
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly links = inject(LinksService);
  private readonly menus = inject(MenuController);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);

  /** The run's own copy of its sequence; null while nothing runs. */
  subjectTimer: Sequence | null = null;
  startAt: Date | null = null;
  /** False also while the run is paused. */
  running = false;
  currentIntervalIndex: number | null = null;
  currentTimeRemaining = 0;
  /** The next second ends the run. */
  stop = false;
  /** Ends the current "triggered" interval, or the next one to come. */
  triggerNext = false;
  /** How long the current interval has lasted. */
  timerDisplay = '00:00:00';
  /** While it is on, the phone's status bar is off. */
  showTimerBar = false;
  associatedNote: CustomerNote | null = null;
  /** How often the user has completed the sequence before; null until a message asks. */
  shownTimes: number | null = null;

  /** Who began the run; null for a visitor, whose run goes to the account that he opens meanwhile. */
  private runner: string | null = null;
  /** When the clock struck last. */
  private struck = 0;
  /** Side menus to open or close once all seconds are counted. */
  private readonly toggled = new Set<'start' | 'end'>();

  get interval(): SequenceInterval | undefined {
    return this.subjectTimer?.intervals[this.currentIntervalIndex ?? 0];
  }

  /** What the button says that ends an interval. */
  get nextText(): string {
    const { interval } = this;
    return interval === this.subjectTimer?.intervals.at(-1) ? 'Finish' : interval?.triggerMessage || 'Next';
  }

  /** How much of the current interval is over, from 0 to 1. */
  get progress(): number {
    const length = this.interval ? lengthOf(this.interval) : 0;
    return length ? Math.min(Math.max((length - this.currentTimeRemaining) / length, 0), 1) : 0;
  }

  /** While one run lasts no other begins. */
  startTimer(sequence: Sequence): void {
    if (this.subjectTimer) return;
    const [first] = sequence.intervals ?? [];
    if (!first) return void this.ui.presentAlert('Error', null, 'This sequence has no intervals yet.');
    this.audio.allowSounds();
    wakefulScreen.keep();
    this.subjectTimer = structuredClone(sequence);
    this.runner = this.auth.uid;
    this.injector.get(RewardProgramsService); // its programs arrive while the sequence runs
    this.tell('start_sequence');
    this.running = true;
    this.startAt = new Date();
    this.currentIntervalIndex = 0;
    this.currentTimeRemaining = lengthOf(first);
    void this.intervalToast();
    if (!first.hideTimerbarOnStart) this.toggleTimerBar();
    this.struck = this.startAt.getTime();
    this.listen();
  }

  pauseUnpause(): void {
    this.running = !this.running;
  }

  /** Ends the step that waits for the customer. He comes back to the session, unless the next step leads him elsewhere. */
  goOn(): void {
    const { subjectTimer: run, currentIntervalIndex } = this;
    this.triggerNext = true;
    const next = run?.intervals[(currentIntervalIndex ?? 0) + 1];
    const ahead = next ? next.onStartRoute : run?.completionRoute;
    if (run && (!ahead || leadsOut(ahead))) void this.nav.navigateBack(`/sequences/${run.id}`);
  }

  // ---- Every second ----

  private listen(): void {
    const wait = this.struck + SECOND - Date.now();
    setTimeout(() => this.hear(), Math.min(Math.max(wait, 0), SECOND));
  }

  /** One stroke of the clock, or all since the page went into the background. */
  private hear(): void {
    const before = this.interval;
    const now = Date.now();
    const isMissed = (stroke: number) => now - stroke >= SECOND;
    if (this.runner && this.runner !== this.auth.uid) this.stop = true; // nobody else gets his run, nor what it earns
    let quiet = false;
    for (const stroke of strokes(this.struck, now)) {
      this.struck = stroke;
      if (this.stop) return this.stopped();
      const ended = this.running && this.count(new Date(stroke), isMissed(stroke));
      if (ended === 'sequence') return void logged(this.timerComplete(new Date(stroke), isMissed(stroke)));
      if (ended) quiet = isMissed(stroke);
    }
    for (const side of this.toggled) void this.menus.toggle(side);
    this.toggled.clear();
    if (this.interval !== before) void this.intervalToast(quiet);
    this.listen();
  }

  private count(now: Date, missed: boolean): ReturnType<typeof tick>['ended'] {
    const { subjectTimer, triggerNext, currentTimeRemaining } = this;
    this.checkToggleAutomation();
    if (!missed) this.checkCountdown();
    const run = { currentIntervalIndex: this.currentIntervalIndex ?? 0, currentTimeRemaining, triggerNext };
    const { ended, ...next } = tick(subjectTimer?.intervals ?? [], run);
    if (ended) this.nextInterval(next, now);
    else {
      Object.assign(this, next);
      this.timerDisplay = elapsedText(this.elapsed(now));
    }
    return ended;
  }

  private elapsed(now: Date): number {
    const { interval, subjectTimer, currentIntervalIndex, startAt } = this;
    if (interval?.type !== 'triggered') return interval ? lengthOf(interval) - this.currentTimeRemaining : 0;
    const since = subjectTimer?.intervals[(currentIntervalIndex ?? 0) - 1]?.completeTime ?? startAt ?? now;
    return (now.getTime() - since.getTime()) / SECOND;
  }

  checkToggleAutomation(): void {
    if (!this.interval) return;
    for (const side of menusToggled(this.interval, this.currentTimeRemaining)) if (!this.toggled.delete(side)) this.toggled.add(side);
  }

  checkCountdown(): void {
    const { interval } = this;
    if (interval && countsDown(interval, this.currentTimeRemaining)) this.cue(interval.countdownSound, interval.countdownVibration && 500);
  }

  /** The current interval is over. */
  nextInterval(next: RunState, now: Date): void {
    if (this.interval) Object.assign(this.interval, { complete: true, completeTime: now });
    void this.ui.closeToast(MESSAGE); // it spoke of what is over
    Object.assign(this, next);
    this.checkShowHideBar();
  }

  checkShowHideBar(): void {
    if (this.interval?.hideTimerbarOnStart && this.showTimerBar) this.toggleTimerBar();
    if (this.interval?.showTimerbarOnStart && !this.showTimerBar) this.toggleTimerBar();
  }

  toggleTimerBar(): void {
    this.showTimerBar = !this.showTimerBar;
    statusBar.show(!this.showTimerBar);
    if (!this.showTimerBar) this.theme.setStatusbarColor();
  }

  // ---- What an interval begins with ----

  async intervalToast(quiet = false): Promise<void> {
    const { interval, subjectTimer } = this;
    if (!interval) return;
    if (!quiet) this.cue(interval.sound, interval.vibration && 500);
    const late = !!this.currentIntervalIndex; // the first begins with its tap
    if (interval.onStartRoute) void this.links.follow(interval.onStartRoute, undefined, late);
    if (!interval.displayMessage) return;
    const limits = subjectTimer?.intervals.map(({ displayMessageOnlyXTimes }) => displayMessageOnlyXTimes ?? 0) ?? [];
    const limit = interval.displayMessageOnlyXTimes;
    if (limit) {
      const times = this.shownTimes ?? (await this.fetchPreviousCompletions(Math.max(...limits)));
      if (interval !== this.interval) return; // it was over before the answer came, perhaps with its whole run
      this.shownTimes = times;
      if (times >= limit) return;
    }
    if (interval.displayMessage === 'toast') await this.ui.showToast(this.messageOf(interval));
    else await this.pausedWhile(this.ui.ask(interval.alertTitle ?? '', null, ['Ok'], interval.toastMessage));
  }

  /** How often the user has completed the running sequence; no more than `limit` are counted. */
  async fetchPreviousCompletions(limit: number): Promise<number> {
    const { uid } = this.auth;
    if (!uid) return 0;
    const where: Query['where'] = [['sequenceId', '==', this.subjectTimer?.id]];
    return (await this.database.readList(sequenceCompletionsPath(uid), { where, limit })).length;
  }

  private messageOf(interval: SequenceInterval) {
    const { toastMessage, toastPosition, toastColor, toastDuration, infoMarkdown, triggerMessage } = interval;
    const position = toastPosition || 'bottom';
    const buttons: ToastButton[] = [];
    const detail = () => {
      void this.ui.presentAlert('Detail', null, infoMarkdown);
      return false; // the message stays
    };
    const named = (label: string) => ({ side: 'start' as const, htmlAttributes: { 'aria-label': label } });
    if (infoMarkdown) buttons.push({ ...named('Detail'), icon: 'information-circle', handler: detail });
    if (interval.type === 'triggered' && !interval.hideNavbarTrigger)
      buttons.push({ side: 'end', text: triggerMessage ?? '', handler: () => void (this.triggerNext = true) });
    if (interval.forceClose)
      buttons.push({ ...named('Close'), icon: position === 'top' ? 'arrow-dropup' : 'arrow-dropdown', role: 'cancel' });
    return {
      id: MESSAGE,
      message: toastMessage ?? '',
      position,
      color: toastColor || 'dark',
      duration: toastDuration || undefined,
      buttons,
    };
  }

  // ---- The end ----

  /** Stores the run with what it earns, and says so. */
  async timerComplete(end = new Date(), quiet = false): Promise<void> {
    const sequence = this.subjectTimer;
    if (!sequence) return;
    try {
      this.addToGroup(sequence);
      this.tell('complete_sequence');
      this.theme.setStatusbarColor();
      const completion = newCompletion(sequence, this.startAt ?? end, end, this.associatedNote);
      if (!quiet) this.cue(sequence.completionSound, sequence.completionVibration && 1000);
      if (sequence.addCompletionToCalendar) await this.addToCalendar(completion);
      void this.ui.report(this.keepCompletion(completion));
      this.reward(completion);
      if (sequence.completionRoute) void this.links.follow(sequence.completionRoute, undefined, true);
      if (sequence.completionMessage && !this.stop) void this.ui.presentAlert('Complete', null, sequence.completionMessage);
    } finally {
      this.idle();
    }
  }

  // These two serve runs that are logged by hand, too.

  async addToCalendar(completion: SequenceCompletion): Promise<void> {
    const { NativeCalendarService } = await import('../nativeCalendar/nativeCalendar.service');
    const { sequence, start, end } = completion;
    await this.injector.get(NativeCalendarService).createEvent(completionTitle(completion), sequence.description, start, end);
  }

  /** Whoever is not signed in takes his runs along into a new account. */
  async keepCompletion(completion: SequenceCompletion): Promise<void> {
    const { uid } = this.auth;
    if (uid) await this.database.add(sequenceCompletionsPath(uid), completion);
    else this.auth.unauthSequenceCompletions.push(completion);
  }

  private reward(completion: SequenceCompletion): void {
    const { uid } = this.auth;
    if (!uid) return;
    const rewards = this.injector.get(RewardProgramsService);
    rewards.checkEarners('sequence', completion.sequenceId ?? '');
    for (const [program, units] of intervalRewards(completion.sequence.intervals)) void rewards.addStamps([program], uid, units);
  }

  addToGroup({ addToGroup }: Sequence): void {
    void logged(this.injector.get(GroupsService).join(addToGroup));
  }

  private stopped(): void {
    this.idle();
    void this.ui.closeToast(MESSAGE);
    void this.ui.presentAlert('Stopped', null, 'Stopped prior to completion.');
  }

  private idle(): void {
    if (this.showTimerBar) this.toggleTimerBar();
    wakefulScreen.release();
    this.toggled.clear();
    this.subjectTimer = this.currentIntervalIndex = this.associatedNote = this.shownTimes = null;
    this.running = this.stop = false;
    this.timerDisplay = '00:00:00';
  }

  // ---- What the user can do meanwhile ----

  async timerUtilityActionSheet(): Promise<void> {
    const { interval, subjectTimer } = this;
    if (!interval || !subjectTimer) return;
    let chosen: (() => Promise<void>) | undefined;
    const next = { text: this.nextText, icon: 'play', run: () => (this.triggerNext = true) };
    const note = { text: 'Associate Nete', icon: 'list-box', run: () => (chosen = () => this.associateNote(subjectTimer.noteCollection)) };
    const stop = { text: 'Stop', icon: 'square', run: () => (chosen = () => this.stopTimer()) };
    const entries = [...(interval.type === 'triggered' ? [next] : []), ...(subjectTimer.associateCompletionWithNote ? [note] : []), stop];
    await this.pausedWhile(this.ui.actions('Options', entries));
    await chosen?.();
  }

  async stopTimer(): Promise<void> {
    this.tell('stop_sequence');
    const stop = { text: 'Stop', icon: 'square', run: () => (this.stop = true) };
    await this.pausedWhile(this.ui.actions('Are you sure?', [stop], 'Continue'));
  }

  /** The run goes on while a note is chosen. */
  async associateNote(collection: string | null, event?: Event): Promise<void> {
    const run = this.subjectTimer;
    this.associatedNote = null;
    const answer = await this.overlays.openPopover(noteChoice, { collection }, event);
    if (answer && run === this.subjectTimer) this.associatedNote = answer.data;
  }

  private async pausedWhile(dialog: Promise<unknown>): Promise<void> {
    const { subjectTimer: run, running } = this;
    this.running = false;
    await dialog;
    if (run && run === this.subjectTimer) this.running = running;
  }

  private cue(sound: SoundKey | null, vibration: number | false): void {
    if (sound) void this.audio.ready.then(() => this.audio.play(sound));
    if (vibration) vibrate(vibration);
  }

  private get audio(): SmartAudioService {
    return this.injector.get(SmartAudioService);
  }

  private tell(event: 'start_sequence' | 'complete_sequence' | 'stop_sequence'): void {
    const id = this.subjectTimer?.id ?? null;
    this.analytics.sendEvent(event, id, null, null, { sequence_id: id });
  }
}

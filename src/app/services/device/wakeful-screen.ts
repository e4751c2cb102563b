let held: WakeLockSentinel | null = null;
let wanted = false;

async function hold(): Promise<void> {
  if (!wanted || held?.released === false || document.visibilityState !== 'visible') return;
  held = await navigator.wakeLock?.request('screen').catch(() => null); // refused when the battery is low
  if (!wanted) await held?.release();
}

/** Keeps the screen on, for whoever looks at it without touching it. The device lets go when the page is hidden, so it is asked again after. */
export const wakefulScreen = {
  keep(): void {
    if (!wanted) document.addEventListener('visibilitychange', hold);
    wanted = true;
    void hold();
  },
  release(): void {
    wanted = false;
    document.removeEventListener('visibilitychange', hold);
    void held?.release();
    held = null;
  },
};

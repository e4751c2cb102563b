/** Until an overlay stands, a second tap would reach the button below it and start the same work again. */
export async function withoutTaps<T>(opening: () => Promise<T>): Promise<T> {
  const taps = new AbortController();
  const ignore = (event: Event) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  for (const kind of ['click', 'keydown']) addEventListener(kind, ignore, { capture: true, signal: taps.signal });
  try {
    return await opening();
  } finally {
    taps.abort();
  }
}

/** A prompt's first field takes what is typed at once, and Enter gives the answer where there is but one beside "Cancel". */
export function easeTyping(prompt: HTMLIonAlertElement): void {
  prompt.querySelector<HTMLElement>('.alert-input')?.focus();
  prompt.addEventListener('keydown', ({ key, target }) => {
    const [, answer, another] = prompt.querySelectorAll<HTMLElement>('.alert-button');
    if (key === 'Enter' && target instanceof HTMLInputElement && !another) answer.click();
  });
}

const OVERLAYS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet';

/**
 * The second tap of a double one falls on something else. On the ground behind the dialog that the first has opened, it would close it at
 * once; on the page under the one that the first has closed, it would press whatever is there.
 */
export function ignoreSecondTaps(): void {
  let before = -Infinity;
  let wasOver = false;
  const watch = (event: MouseEvent) => {
    const again = event.timeStamp - before < 400;
    const target = event.composedPath()[0] as Element;
    const isOver = !!(event.target as Element).closest(OVERLAYS);
    const hitsGround = target.localName === 'ion-backdrop';
    const hitsPage = wasOver && !isOver && event.detail > 1; // the same place, as browsers count
    if (again && (hitsGround || hitsPage)) event.stopPropagation();
    before = event.timeStamp;
    wasOver = isOver;
  };
  document.addEventListener('click', watch, true);
}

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
const PRESSABLE = 'ion-button, button, a, ion-item, ion-chip, [role=button]';

/** As people know it: the screen may draw a button anew with each press. */
const nameOf = (button: Element): string =>
  (button.shadowRoot ?? button).querySelector('[aria-label]')?.getAttribute('aria-label') ??
  button.getAttribute('aria-label') ??
  button.textContent;

/**
 * The second tap of a double one falls on something else. On the ground behind the dialog that the first has opened, it would close it at
 * once; on the page under the one that the first has closed, or on the button that has moved to the place of the first, it would press
 * whatever is there.
 */
export function ignoreSecondTaps(): void {
  let before = -Infinity;
  let wasOver = false;
  let pressed: Element | null = null;
  let name = '';
  const watch = (event: MouseEvent) => {
    const again = event.timeStamp - before < 400;
    const target = event.target as Element;
    const isOver = !!target.closest(OVERLAYS);
    const button = target.closest(PRESSABLE);
    const called = button ? nameOf(button) : '';
    const hitsGround = (event.composedPath()[0] as Element).localName === 'ion-backdrop';
    const hitsOther = !!pressed && !!button && button !== pressed && (pressed.isConnected || called !== name);
    const inPlace = event.detail > 1; // as browsers count
    if (again && (hitsGround || (inPlace && (hitsOther || (wasOver && !isOver))))) event.stopPropagation();
    before = event.timeStamp;
    wasOver = isOver;
    pressed = button;
    name = called;
  };
  document.addEventListener('click', watch, true);
}

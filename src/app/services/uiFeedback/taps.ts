/** As long as a finger takes from the look to the press: what others move under it in that time was not meant. */
export const REACTION = 500;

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

interface Tap {
  at: number;
  /** On a dialog, not on the page under it. */
  isOver: boolean;
  button: Element | null;
  name: string;
}

function tapOf({ target, timeStamp: at }: MouseEvent): Tap {
  const pressed = target as Element;
  const button = pressed.closest(PRESSABLE);
  return { at, isOver: !!pressed.closest(OVERLAYS), button, name: button ? nameOf(button) : '' };
}

/** Whether something else has come to the place of the first tap meanwhile: the page under a dialog, or another button. */
function hitsOther(first: Tap, second: Tap): boolean {
  if (first.isOver && !second.isOver) return true;
  const { button } = first;
  return !!button && !!second.button && button !== second.button && (button.isConnected || first.name !== second.name);
}

/**
 * The second tap of a double one falls on something else. On the ground behind the dialog that the first has opened, it would close it at
 * once; on the page under the one that the first has closed, or on the button that has moved to the place of the first, it would press
 * whatever is there.
 */
export function ignoreSecondTaps(): void {
  let before: Tap | null = null;
  const watch = (event: MouseEvent) => {
    const tap = tapOf(event);
    const isOnGround = (event.composedPath()[0] as Element).localName === 'ion-backdrop';
    const isSecond = event.detail > 1; // the browser counts those that come soon, and at the same place
    if (before && (isOnGround ? tap.at - before.at < 400 : isSecond && hitsOther(before, tap))) event.stopPropagation();
    before = tap;
  };
  document.addEventListener('click', watch, true);
}

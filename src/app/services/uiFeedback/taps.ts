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

/** The second tap of a double one falls on the ground behind the dialog that the first has opened, and would close it at once. */
export function keepOpenAfterDoubleTap(): void {
  let before = -Infinity;
  const watch = (event: Event) => {
    const again = event.timeStamp - before < 400;
    before = event.timeStamp;
    if (again && (event.composedPath()[0] as Element).localName === 'ion-backdrop') event.stopPropagation();
  };
  document.addEventListener('click', watch, true);
}

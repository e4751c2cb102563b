/** Long work that pauses now and then, so that others can be answered in between. */
export type Steps<T, Said = void> = Generator<Said, T>;

/** Milliseconds of work between two pauses. */
const STRETCH = 20;

/** To be called often: `yield* pause()` pauses when it is time to. */
export function pacing(): () => Steps<void> {
  let end = performance.now() + STRETCH;
  return function* () {
    if (performance.now() < end) return;
    yield;
    end = performance.now() + STRETCH;
  };
}

export function atOnce<T>(steps: Steps<T>): T {
  for (;;) {
    const step = steps.next();
    if (step.done) return step.value;
  }
}

/** Round numbers from 0 up to the first that is not below `most`, for the lines of a chart: a handful, and whole ones. */
export function scale(most: number): number[] {
  const top = Math.max(most, 1);
  const power = 10 ** Math.floor(Math.log10(top / 5));
  const step = Math.max(
    1,
    ...[1, 2, 5, 10].map((factor) => factor * power).filter((each, place, steps) => (steps[place - 1] ?? 0) < top / 5),
  );
  return Array.from({ length: Math.ceil(top / step) + 1 }, (_, line) => line * step);
}

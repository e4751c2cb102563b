/** Records name the step at which they stand. */
export interface Step {
  name: string | null;
  /** Stands for the name where there is little room. */
  icon?: string;
}

/** The step after the one of this name, "archive" after the last, null for a name that no step has any more. */
export function nextStatus<T extends Step>(steps: readonly T[], name: string | null): T | 'archive' | null {
  const place = steps.findIndex((step) => step.name === name);
  return place < 0 ? null : (steps[place + 1] ?? 'archive');
}

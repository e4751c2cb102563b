import { filter, firstValueFrom, type Observable, timeout } from 'rxjs';

/** No answer has the status 0, or 504 when a gateway on the way has given up. */
export const isUnanswered = (status: number | undefined): boolean => status === 0 || status === 504;

/** Whether the answer of the database or of a function was lost: nobody knows then whether it has done its work. */
export function isLost(error: unknown): boolean {
  const { code, status } = (error ?? {}) as { code?: unknown; status?: number };
  return /(unavailable|network-request-failed)$/.test(String(code)) || isUnanswered(status);
}

/** So long somebody waits for what the server writes, when its answer was lost. */
const PATIENCE = 4000;

/** The first value that fits, or null when none comes in time. */
export const soon = <T>(values: Observable<T>, fits: (value: T) => boolean): Promise<T | null> =>
  firstValueFrom(values.pipe(filter(fits), timeout(PATIENCE))).catch(() => null);

/** Waits for work that leaves a trace in the database. When its answer is lost, the trace takes its place if it shows up soon. */
export async function orFound<T>(work: PromiseLike<T>, traces: Observable<T | null>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    const found = isLost(error) ? await soon(traces, (trace) => trace !== null) : null;
    if (found === null) throw error;
    return found;
  }
}

import type { OrderStatus } from '../records/checkout-settings';

/** The step after the one of this name: a status, "archive" after the last, null for a name that no status has any more. */
export function nextStatus(statuses: readonly OrderStatus[], name: string): OrderStatus | 'archive' | null {
  const place = statuses.findIndex((status) => status.name === name);
  return place < 0 ? null : (statuses[place + 1] ?? 'archive');
}

/** How many records stand at each status, in the order of the statuses. */
export const statusCounts = (statuses: readonly OrderStatus[], records: readonly { status: string }[]): number[] =>
  statuses.map(({ name }) => records.filter((record) => record.status === name).length);

// Customers write records of their own, and may have put anything into a field. What does not belong there counts as nothing.

export const timeIn = (value: unknown): Date | null => (value instanceof Date && !Number.isNaN(+value) ? value : null);
export const textIn = (value: unknown): string | null => (typeof value === 'string' ? value : null);

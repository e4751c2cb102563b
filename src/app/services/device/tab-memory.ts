interface PackedTime {
  $time: number;
}

/** Keeps a value over a reload of this browser tab, where the browser allows it. Times in it stay times. */
export function keepInTab(name: string, value: object): void {
  const text = JSON.stringify(value, function (this: Record<string, unknown>, field, plain: unknown) {
    const held = this[field];
    return held instanceof Date ? ({ $time: held.getTime() } satisfies PackedTime) : plain;
  });
  try {
    sessionStorage.setItem(name, text);
  } catch (error) {
    console.error(error);
  }
}

export function keptInTab<T>(name: string): T | null {
  try {
    const unpack = (_: string, value: PackedTime | null) => (value?.$time === undefined ? value : new Date(value.$time));
    return JSON.parse(sessionStorage.getItem(name) ?? 'null', unpack) as T | null;
  } catch {
    return null;
  }
}

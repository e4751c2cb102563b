import { Capacitor } from '@capacitor/core';

/** Browsers do it before the first touch of the page as little as devices that cannot. */
export function vibrate(milliseconds: number): void {
  if (Capacitor.isNativePlatform()) void import('@capacitor/haptics').then(({ Haptics }) => Haptics.vibrate({ duration: milliseconds }));
  else navigator.vibrate?.(milliseconds);
}

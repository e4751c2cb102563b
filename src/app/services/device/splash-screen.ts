import { Capacitor } from '@capacitor/core';

/** The picture that a phone shows until the app is ready, and the ring that `index.html` shows. */
export const splashScreen = {
  hide(): void {
    document.querySelector('.starting')?.remove();
    if (Capacitor.isNativePlatform()) void import('@capacitor/splash-screen').then(({ SplashScreen }) => SplashScreen.hide());
  },
};

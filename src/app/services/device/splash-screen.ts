import { Capacitor } from '@capacitor/core';

/** The picture that a phone shows until the app is ready; browsers have none. */
export const splashScreen = {
  hide(): void {
    if (Capacitor.isNativePlatform()) void import('@capacitor/splash-screen').then(({ SplashScreen }) => SplashScreen.hide());
  },
};

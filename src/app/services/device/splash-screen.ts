import { Capacitor } from '@capacitor/core';
import { ReplaySubject } from 'rxjs';

/** The picture that a phone shows until the first screen is there; browsers have none. */
export const splashScreen = {
  /** Told once, for whatever can wait for the first screen. */
  gone: new ReplaySubject<void>(1),

  hide(): void {
    this.gone.next();
    if (Capacitor.isNativePlatform()) void import('@capacitor/splash-screen').then(({ SplashScreen }) => SplashScreen.hide());
  },
};

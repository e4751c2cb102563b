import { FirebaseAnalytics } from '@capacitor-firebase/analytics';
import { FirebaseCrashlytics } from '@capacitor-firebase/crashlytics';

/** The phone's own counting and crash reports. */
export const start = () => FirebaseAnalytics.setEnabled({ enabled: true });
export const screen = (screenName: string) => FirebaseAnalytics.setCurrentScreen({ screenName });
export const event = (name: string, params?: Record<string, unknown>) => FirebaseAnalytics.logEvent({ name, params });
export const error = (message: string) => FirebaseCrashlytics.recordException({ message });
export const setUser = (userId: string) =>
  Promise.all([FirebaseAnalytics.setUserId({ userId }), FirebaseCrashlytics.setUserId({ userId })]);

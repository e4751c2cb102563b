import { CapacitorCalendar } from '@ebarooni/capacitor-calendar';
import { InAppReview } from '@capacitor-community/in-app-review';
import { NativeAudio } from '@capacitor-community/native-audio';
import { AppLauncher } from '@capacitor/app-launcher';
import { Browser } from '@capacitor/browser';
import { Camera } from '@capacitor/camera';
import { Geolocation } from '@capacitor/geolocation';
import { Haptics } from '@capacitor/haptics';
import { Preferences } from '@capacitor/preferences';
import { StatusBar } from '@capacitor/status-bar';
import { EmailComposer } from 'capacitor-email-composer';
import firebase from 'firebase/compat/app';
import 'firebase/compat/auth';
import 'firebase/compat/firestore';
import 'firebase/compat/storage';

import { environment } from '../../../environments/environment';
import { ownProject } from '../firebase/connection';

export type ScriptClients = ReturnType<typeof scriptClients>;

/** The SDK's own clients, in the form that offers methods, over the project and sign-in that the app uses. */
export function scriptClients() {
  ownProject(); // the clients of scripts join the app's project, so it comes first
  const app = firebase.initializeApp(environment.firebaseConfig);
  const [firestore, storage, auth] = [app.firestore(), app.storage(), app.auth()];
  return { firestore, storage, auth, plugins: PLUGINS };
}

/** The phone's services, as their plug-ins offer them. */
const PLUGINS = {
  statusbar: StatusBar,
  geolocation: Geolocation,
  nativeaudio: NativeAudio,
  vibration: Haptics,
  nativestorage: Preferences,
  camera: Camera,
  inappbrowser: Browser,
  calendar: CapacitorCalendar,
  emailcomposer: EmailComposer,
  callnumber: AppLauncher,
  sms: AppLauncher,
  launcher: AppLauncher,
  rate: InAppReview,
};

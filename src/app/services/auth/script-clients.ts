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
import { fileStorage, localDatabase } from '../firebase/connection';

export interface ScriptClients {
  firestore: firebase.firestore.Firestore;
  storage: firebase.storage.Storage;
  auth: firebase.auth.Auth;
  plugins: typeof PLUGINS;
}

let clients: ScriptClients | undefined;

/** The SDK's own clients, in the form that offers methods. Sign-in and files are those of the app; the database client is a second one. */
export async function scriptClients(): Promise<ScriptClients> {
  await fileStorage();
  if (clients) return clients;
  const app = firebase.initializeApp(environment.firebaseConfig);
  const [firestore, storage, auth] = [app.firestore(), app.storage(), app.auth()];
  const local = localDatabase();
  if (local) firestore.useEmulator(...local);
  return (clients = { firestore, storage, auth, plugins: PLUGINS });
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

/**
 * What this build serves: the business, its database project and its cloud functions.
 *
 * A business on a hosted project puts that project's web settings into `firebaseConfig`, those of its maker's into
 * `zuvoFirebaseConfig`, its functions' address into `functionsURL` and sets `localBackend` to false. `README.md` tells what the project
 * must bring.
 */
export const environment = {
  production: true,
  appName: 'Quellon',
  /** Nothing reads it yet: it names the build among those of the maker. */
  appBrand: 'darvex',
  appId: 'com.quellon.app',
  zuvoId: 'Qk7mW2xR9tLp4vNc8sHd3yFb6gJz',
  /** The database of the maker, which all his apps share. */
  zuvoFirebaseConfig: {
    apiKey: 'local-web-key-for-zuvora-00000000000000',
    authDomain: 'platform-local.firebaseapp.com',
    databaseURL: 'https://platform-local.firebaseio.com',
    projectId: 'platform-local',
    storageBucket: 'platform-local.appspot.com',
    messagingSenderId: '10395380051',
  },
  /** The maker's own site; the about page leads there. */
  zuvoWebsite: 'https://zuvora.example/',
  /** Where the maker's link service answers the app's short addresses. */
  zuvoLinkDomain: 'https://go.zuvora.example',
  /** The account of the maker, which looks after the library that all apps share; empty for nobody. */
  makerAccountEmail: 'developer@quellon.example',
  version: '3.0.19',
  /** Where visitors of the sign-in page can read about the business; empty for nowhere. */
  website: 'quellon.example',
  firebaseConfig: {
    apiKey: 'local-web-key-for-quellon-0000000000000',
    authDomain: 'quellon-local.firebaseapp.com',
    databaseURL: 'https://quellon-local.firebaseio.com',
    projectId: 'quellon-local',
    storageBucket: 'quellon-local.appspot.com',
    messagingSenderId: '10395380050',
    appId: '1:10395380050:web:7d1f0c2b9a4e',
  },
  googleMapsApiKey: '',
  /** The QR text of every new reward programme; null gives each one of its own. */
  rewardQrText: null as string | null,
  /** Fetched once staff have set up an id for counting visits. */
  analyticsScript: 'https://www.google-analytics.com/analytics.js',
  /** The functions of the local backend stand beside the app, whatever address it was loaded from. */
  functionsURL: `${globalThis.location?.origin ?? ''}/functions`,
  /** Nothing asks these: what a business uses is switched in the app, and stored with its data. */
  features: {
    bookings: true,
    about: false,
    chat: false,
    rewards: true,
    store: true,
    feedback: true,
    support: true,
    subscriptions: true,
    forms: false,
    content: true,
    notifications: true,
  },
  /** The database, sign-in and files come from the address that served the app instead of the hosted project. */
  localBackend: true,
};

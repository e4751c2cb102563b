import { seenHome, seenRecords } from './app/services/device/last-visit';
import { environment } from './environments/environment';
import type { ThemeRecord } from './records/theme';
import { absolute, homeRoute } from './rules/home-route';

const { localBackend, firebaseConfig } = environment;
const HOST = localBackend ? location.origin : 'https://firestore.googleapis.com';
const DOCUMENTS = `projects/${firebaseConfig.projectId}/databases/(default)/documents`;
/** On a slow connection the answer comes beside the app's own files. */
const PATIENCE = 20_000;

const seen = seenRecords();

/** As the database writes a record. */
type Fields = Record<string, object>;

const toRecord = (fields: Fields = {}) => Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, toPlain(value)]));

function toPlain(value: object): unknown {
  const [[kind, held]] = Object.entries(value) as [string, { fields?: Fields; values?: object[] }][];
  if (kind === 'mapValue') return toRecord(held.fields);
  if (kind === 'arrayValue') return (held.values ?? []).map(toPlain);
  if (kind === 'nullValue') return null;
  return kind === 'integerValue' ? Number(held) : held;
}

/** Asks until there is an answer: without one the app would begin as nobody's, with a look and a home page of its own. */
async function answerTo(body: string): Promise<unknown> {
  const notice = document.querySelector<HTMLElement>('.unconnected')!;
  for (;;) {
    try {
      const answer = await fetch(`${HOST}/v1/${DOCUMENTS}:batchGet`, { method: 'POST', body, signal: AbortSignal.timeout(PATIENCE) });
      const records: unknown = await answer.json();
      notice.hidden = true;
      return records;
    } catch {
      notice.hidden = false;
      await new Promise((again) => setTimeout(again, 2000));
    }
  }
}

/** Keeps the records as the app keeps what it has shown. */
async function read(...paths: string[]): Promise<void> {
  const answer = await answerTo(JSON.stringify({ documents: paths.map((path) => `${DOCUMENTS}/${path}`) }));
  for (const { found } of answer as { found?: { name: string; fields: Fields } }[]) {
    if (!found) continue;
    const path = found.name.slice(DOCUMENTS.length + 1);
    seen.set(path, { ...toRecord(found.fields), id: path.split('/').at(-1) });
  }
}

/**
 * A later visit starts with the look and the home page that the device saw last. For the first one they are read here, by a small file that comes
 * before the app and mostly done when that has arrived. What is refused is read by the app.
 */
async function readFirstScreen(): Promise<void> {
  if (seen.all().length) return;
  await read('theme/theme', 'theme/images');
  const theme = seen.get('theme/theme') as Partial<ThemeRecord> | undefined;
  if (!theme || theme.homepages?.some(({ platform }) => platform)) return; // only the app can tell which device this is
  const home = absolute(homeRoute(theme.homepages ?? [], theme.homepage ?? '', null, []));
  seenHome().set('route', home);
  if (home.startsWith('/pages/')) await read(home.slice(1));
}

/** `main.ts` waits for it. */
globalThis.firstScreen = readFirstScreen().catch(() => {});
// All settings stand in the code. The database's client would look for more in the cookies, and the browser holds the start up for that.
globalThis.__FIREBASE_DEFAULTS__ = {};

declare global {
  var firstScreen: Promise<void>;
  var __FIREBASE_DEFAULTS__: object;
}

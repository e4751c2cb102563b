import { environment } from './environments/environment';
import type { ThemeRecord } from './records/theme';
import { absolute, homeRoute } from './rules/home-route';

const { localBackend, firebaseConfig } = environment;
const HOST = localBackend ? location.origin : 'https://firestore.googleapis.com';
const DOCUMENTS = `projects/${firebaseConfig.projectId}/databases/(default)/documents`;
/** So long the app waits for each answer. */
const PATIENCE = 3000;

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

async function read(...paths: string[]): Promise<[path: string, record: object][]> {
  const body = JSON.stringify({ documents: paths.map((path) => `${DOCUMENTS}/${path}`) });
  const answer = await fetch(`${HOST}/v1/${DOCUMENTS}:batchGet`, { method: 'POST', body, signal: AbortSignal.timeout(PATIENCE) });
  const documents = (await answer.json()) as { found?: { name: string; fields: Fields } }[];
  return documents.flatMap(({ found }) => {
    if (!found) return [];
    const path = found.name.slice(DOCUMENTS.length + 1);
    return [[path, { ...toRecord(found.fields), id: path.split('/').at(-1) }]];
  });
}

/**
 * A later visit starts with the look and the home page that the device saw last. For the first one they are read here, by a small file that comes
 * before the app and mostly done when that has arrived. What fails is read by the app.
 */
async function readFirstScreen(): Promise<void> {
  if (localStorage.getItem('lastSeen')) return;
  const look = await read('theme/theme', 'theme/images');
  const { homepages = [], homepage = '' } = Object.fromEntries(look)['theme/theme'] as Partial<ThemeRecord>;
  localStorage.setItem('lastSeen', JSON.stringify(look));
  if (homepages.some(({ platform }) => platform)) return; // only the app can tell which device this is
  const home = absolute(homeRoute(homepages, homepage, null, []));
  localStorage.setItem('home', JSON.stringify([['route', home]]));
  if (home.startsWith('/pages/')) localStorage.setItem('lastSeen', JSON.stringify([...look, ...(await read(home.slice(1)))]));
}

/** `main.ts` waits for it. */
globalThis.firstScreen = readFirstScreen().catch(() => {});

declare global {
  var firstScreen: Promise<void>;
}

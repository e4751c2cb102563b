import { seenHome, seenRecords } from './app/services/device/last-visit';
import { environment } from './environments/environment';
import type { ThemeRecord } from './records/theme';
import { absolute, homeRoute } from './rules/home-route';

const { localBackend, firebaseConfig } = environment;
const HOST = localBackend ? location.origin : 'https://firestore.googleapis.com';
const DOCUMENTS = `projects/${firebaseConfig.projectId}/databases/(default)/documents`;
/** So long the app waits for each answer. */
const PATIENCE = 3000;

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

/** Keeps the records as the app keeps what it has shown. */
async function read(...paths: string[]): Promise<void> {
  const body = JSON.stringify({ documents: paths.map((path) => `${DOCUMENTS}/${path}`) });
  const answer = await fetch(`${HOST}/v1/${DOCUMENTS}:batchGet`, { method: 'POST', body, signal: AbortSignal.timeout(PATIENCE) });
  for (const { found } of (await answer.json()) as { found?: { name: string; fields: Fields } }[]) {
    if (!found) continue;
    const path = found.name.slice(DOCUMENTS.length + 1);
    seen.set(path, { ...toRecord(found.fields), id: path.split('/').at(-1) });
  }
}

/**
 * A later visit starts with the look and the home page that the device saw last. For the first one they are read here, by a small file that comes
 * before the app and mostly done when that has arrived. What fails is read by the app.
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

declare global {
  var firstScreen: Promise<void>;
}

import type { Page } from '@playwright/test';
import { build } from 'esbuild';
import type * as App from 'firebase/app';
import type * as Firestore from 'firebase/firestore';

import { firestoreAreas } from '../../backend/firestore/calls';
import { openDocuments } from '../../backend/firestore/documents';
import { type Access, type Caller, DatabaseError, type Documents } from '../../backend/firestore/types';
import { type Area } from '../../backend/http';
import { serve, type Server } from '../../backend/server';

let bundle: Promise<string> | undefined;

/** The database SDK as the app ships it, as `sdk` in the page. */
function bundled(): Promise<string> {
  bundle ??= build({
    stdin: { contents: `export * from 'firebase/app'; export * from 'firebase/firestore';`, resolveDir: process.cwd() },
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'sdk',
  }).then((result) => result.outputFiles[0].text);
  return bundle;
}

/** Everybody may do everything, except below "closed". */
const mostlyOpen: Access = {
  get: (_caller, path) => refuse(path),
  list: (_caller, parent, query) => refuse(`${parent}/${query.from?.[0].collectionId}`),
  write: (_caller, path) => refuse(path),
};

function refuse(path: string): void {
  if (/^\/?closed/.test(path)) throw new DatabaseError('PERMISSION_DENIED', 'Missing or insufficient permissions.');
}

export interface Setting {
  documents?: Documents;
  access?: Access;
  verify?: (token: string) => Caller;
  port?: number;
  /** Changes the areas on their way to the server, to break answers for example. */
  disturb?: (area: Area) => Area;
}

/** A server with one database, in the test's own process. */
export function startDatabase({ documents, access, verify, port, disturb }: Setting = {}): Promise<Server> {
  const databases = new Map([['shop', { documents: documents ?? openDocuments('shop'), access: access ?? mostlyOpen }]]);
  const areas = firestoreAreas(databases, verify ?? (() => null));
  const page: Area = ['/page', (_request, response) => void response.setHeader('Content-Type', 'text/html').end('<!doctype html>')];
  return serve([...areas.map((area) => disturb?.(area) ?? area), page], { port: port ?? 0, app: null });
}

/** Opens a page with the SDK connected, as `db` on the page's window. */
export async function connect(page: Page, { port }: Server, user?: string): Promise<void> {
  await page.goto(`http://127.0.0.1:${port}/page`);
  await page.addScriptTag({ content: await bundled() });
  await page.evaluate(
    ([port, user]) => {
      const { initializeApp, initializeFirestore, connectFirestoreEmulator } = sdk;
      const app = initializeApp({ projectId: 'shop', apiKey: 'k', appId: '1:2:web:3' });
      window.db = initializeFirestore(app, {});
      const options = user ? { mockUserToken: { sub: user } } : undefined;
      connectFirestoreEmulator(window.db, `t${Math.random().toString(36).slice(2)}.localhost`, port, options);
    },
    [port, user] as const,
  );
}

declare global {
  const sdk: typeof App & typeof Firestore;
  interface Window {
    db: Firestore.Firestore;
  }
}

import type { Page } from '@playwright/test';
import { build } from 'esbuild';
import type { signInWithEmailAndPassword } from 'firebase/auth';
import type * as Firestore from 'firebase/firestore';

import { DEMO_ACCOUNTS } from '../backend/demo/accounts';
import type { ownProject } from '../src/app/services/firebase/connection';
import type { ownFirestore } from '../src/app/services/firebase/firestore';

declare global {
  /** In the page only. */
  const appSdk: typeof Firestore & {
    signInWithEmailAndPassword: typeof signInWithEmailAndPassword;
    ownProject: () => ReturnType<typeof ownProject> & { firestore: ReturnType<typeof ownFirestore> };
  };
}

/** Gives the page the app's own way to the database and nothing of its screens, signed in as the director. */
export async function connectDirector(page: Page, address: string): Promise<void> {
  const { outputFiles } = await build({
    stdin: {
      contents: `export * from 'firebase/firestore'; export { signInWithEmailAndPassword } from 'firebase/auth';
        import { ownProject as project } from './src/app/services/firebase/connection';
        import { ownFirestore } from './src/app/services/firebase/firestore';
        export const ownProject = () => ({ ...project(), firestore: ownFirestore() });`,
      resolveDir: process.cwd(),
    },
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'appSdk',
  });
  await page.goto(`${address}/3rdpartylicenses.txt`); // the smallest page that the backend serves
  await page.addScriptTag({ content: outputFiles[0].text });
  const { email, password } = DEMO_ACCOUNTS.find(({ role }) => role === 'director')!;
  const signIn = async ([email, password]: string[]) =>
    void (await appSdk.signInWithEmailAndPassword(appSdk.ownProject().auth, email, password));
  await page.evaluate(signIn, [email, password]);
}

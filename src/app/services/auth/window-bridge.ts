import type { GroupMembership, UserRecord } from '../../../records/user';
import { environment } from '../../../environments/environment';
import type { Account } from '../firebase/sign-in.service';
import type { ScriptClients } from './script-clients';

/** What the scripts of custom pages reach of the app, as `zuvo` on the window. */
export interface WindowBridge extends Partial<ScriptClients> {
  firebaseConfig?: object;
  platforms?: string[];
  authState?: Account | null;
  userObject?: UserRecord | null;
  groups?: GroupMembership[];
}

declare global {
  interface Window {
    zuvo?: WindowBridge;
  }
}

/** Scripts may hold on to the object, so only its members change. */
export const windowBridge: WindowBridge = (window.zuvo ??= {});

/** Tells scripts who is signed in, before anything of that user arrives. */
export function lendState(account: Account | null, platforms: string[]): void {
  Object.assign(windowBridge, { firebaseConfig: environment.firebaseConfig, platforms, authState: account });
  if (!account) Object.assign(windowBridge, { userObject: null, groups: [] });
}

/** Fetches the clients that only scripts use. Wait for it before a script runs. */
export async function lendClients(): Promise<void> {
  const { scriptClients } = await import('./script-clients');
  Object.assign(windowBridge, await scriptClients());
}

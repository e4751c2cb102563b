import { LOCAL_KEY, PUBLISHABLE_KEY } from '../src/records/payment';
import { PROFILE_SETTINGS } from '../src/records/profile-settings';
import type { Context } from './context';

/** Customers wait for these even before staff have saved any settings. The card payments are those of the provider's stand-in. */
const ESSENTIALS = {
  [PROFILE_SETTINGS.path]: PROFILE_SETTINGS.blank(),
  [PUBLISHABLE_KEY]: { publishableKey: LOCAL_KEY },
};

export async function addEssentials({ own }: Pick<Context, 'own'>): Promise<void> {
  for (const [path, record] of Object.entries(ESSENTIALS)) if (!own.read(path)) await own.replace(path, record);
}

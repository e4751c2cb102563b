import { ReplaySubject } from 'rxjs';

export const NO_PAGE = "This can't be opened without a connection.";
/** The server has those of a newer build, or the browser doesn't ask again for one that has once failed to come. */
export const LOAD_AGAIN = 'A part of this app is missing. Save what you are writing, then load the app again.';

/** What draws texts has not come, for the browser's reason. */
export const rendererMissed = new ReplaySubject<unknown>(1);

/**
 * Parts of the app are fetched when they are first needed. Tells people why one has not come, or is null when the server has it. The server
 * itself is asked: a phone may call itself online and reach nobody, and the service worker may keep this file and lack another that it needs.
 */
export async function whyMissed(error: unknown): Promise<string | null> {
  const [file] = /http\S+\.js/.exec(String(error)) ?? ['']; // some browsers name none: then any answer shows that there is a connection
  try {
    const { ok, status } = await fetch(`${file}?ngsw-bypass`, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(5_000) });
    if (status >= 500) return NO_PAGE; // it is being started, or a proxy does not reach it
    return ok && file ? null : LOAD_AGAIN;
  } catch {
    return NO_PAGE;
  }
}

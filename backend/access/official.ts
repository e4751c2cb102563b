import { toName } from '../firestore/paths';
import type { StructuredQuery, Write } from '../firestore/types';

/** A project in the platform's own database emulator, which judges by the same rules file. */
export class OfficialProject {
  constructor(
    private readonly address: string,
    private readonly project: string,
  ) {}

  name(path: string): string {
    return toName(this.project, path);
  }

  async load(rules: string): Promise<void> {
    const body = JSON.stringify({ rules: { files: [{ name: 'rules', content: rules }] } });
    const answer = await fetch(`${this.address}/emulator/v1/projects/${this.project}:securityRules`, { method: 'PUT', body });
    if (!answer.ok) throw new Error(`The emulator refuses the rules: ${await answer.text()}`);
  }

  /** Writes without asking the rules. */
  store(...writes: Write[]): Promise<boolean> {
    return this.#call('owner', 'commit', '', { writes });
  }

  get(uid: string | null, name: string): Promise<boolean> {
    return this.#call(uid && token(uid, this.project), 'batchGet', '', { documents: [name] });
  }

  list(uid: string | null, parent: string, structuredQuery: StructuredQuery): Promise<boolean> {
    return this.#call(uid && token(uid, this.project), 'runQuery', parent, { structuredQuery });
  }

  write(uid: string | null, write: Write): Promise<boolean> {
    return this.#call(uid && token(uid, this.project), 'commit', '', { writes: [write] });
  }

  /** False when the rules refuse; whatever else goes wrong is no answer. */
  async #call(bearer: string | null, method: string, parent: string, body: object): Promise<boolean> {
    const place = encodeURI(toName(this.project, parent));
    const headers = { 'Content-Type': 'application/json', ...(bearer && { Authorization: `Bearer ${bearer}` }) };
    const answer = await fetch(`${this.address}/v1/${place}:${method}`, { method: 'POST', headers, body: JSON.stringify(body) });
    const text = await answer.text();
    if (answer.ok) return true;
    if (answer.status === 403) return false;
    throw new Error(`The emulator can't answer: ${text}`);
  }
}

/** Unsigned, as the emulator takes them. */
function token(uid: string, project: string): string {
  const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
  const now = Math.floor(Date.now() / 1000);
  const issued = { iss: `https://securetoken.google.com/${project}`, aud: project, auth_time: now, iat: now, exp: now + 3600 };
  return `${part({ alg: 'none', typ: 'JWT' })}.${part({ ...issued, sub: uid, user_id: uid })}.`;
}

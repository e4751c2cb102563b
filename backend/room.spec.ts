import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startBackend } from './backend';

const disk = vi.hoisted(() => ({ free: 1e12 }));
vi.mock('node:fs', async (load) => ({ ...(await load<object>()), statfsSync: () => ({ bavail: disk.free, bsize: 1 }) }));

it('refuses records, files and accounts before the disk is full, shows what it has, and goes on once there is room', async () => {
  const data = mkdtempSync(join(tmpdir(), 'room-'));
  const backend = await startBackend({ port: 0, data, app: null, demo: false });
  const { own, accounts } = backend.context;
  const ask = (path: string, body: BodyInit, headers: HeadersInit) => fetch(backend.address + path, { method: 'POST', body, headers });
  const signUp = async (email: string) => {
    const path = '/identitytoolkit.googleapis.com/v1/accounts:signUp?key=k';
    const answer = await ask(path, JSON.stringify({ email, password: 'secret1', returnSecureToken: true }), {});
    return (await answer.json()) as { localId: string; idToken: string };
  };
  const ann = await signUp('ann@example.com');
  const upload = async () => {
    const part = '--x\r\nContent-Type: image/png\r\n\r\n';
    const headers = {
      authorization: `Firebase ${ann.idToken}`,
      'x-goog-upload-protocol': 'multipart',
      'content-type': 'multipart/related; boundary=x',
    };
    const path = `/v0/b/quellon-local.appspot.com/o?name=users%2F${ann.localId}%2Fphoto`;
    return (await ask(path, `--x\r\n\r\n{"contentType":"image/png"}\r\n${part}picture\r\n--x--`, headers)).status;
  };
  await own.replace('notes/one', { text: 'kept' });

  vi.spyOn(console, 'error').mockReturnValue();
  disk.free = 1e8;
  await expect(own.replace('notes/two', {})).rejects.toThrow('cannot write');
  expect(await upload()).toBe(500);
  await signUp('ben@example.com');
  expect(accounts.find('ben@example.com')).toBeNull();
  expect(own.read('notes/one')).toMatchObject({ text: 'kept' });

  disk.free = 1e12;
  await own.replace('notes/two', {});
  expect(await upload()).toBe(200);
  await signUp('ben@example.com');
  expect(accounts.find('ben@example.com')).not.toBeNull();
  await backend.stop();
  rmSync(data, { recursive: true });
});

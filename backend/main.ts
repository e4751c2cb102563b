import { isEmail } from '../src/rules/email';
import { startBackend, type Backend } from './backend';
import { DEMO_ACCOUNTS } from './demo/accounts';
import { hasDirector, nameDirector } from './director';

const { PORT = '4300', DATA = '.data', APP = 'dist/app', DEMO = 'yes', DIRECTOR, MOVABLE_CLOCK } = process.env;

/** What the person at the keyboard can put right is told in one line; a fault of the program comes with its place. */
function explain(error: unknown): unknown {
  if (!(error instanceof Error)) return error;
  if ('code' in error && error.code === 'EADDRINUSE') return `Port ${PORT} is in use. Choose another one: PORT=${+PORT + 1} npm start`;
  return error.name === 'Error' ? error.message : error;
}

async function start(): Promise<Backend> {
  if (!/^\d+$/.test(PORT) || +PORT > 65535) throw new Error(`PORT must be a number up to 65535, not "${PORT}".`);
  if (DIRECTOR && !isEmail(DIRECTOR)) throw new Error(`DIRECTOR must be an e-mail address, not "${DIRECTOR}".`);
  return startBackend({ port: +PORT, data: DATA, app: APP, demo: DEMO !== 'no', movableClock: !!MOVABLE_CLOCK });
}

try {
  const backend = await start();
  let ending = 0;
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.on(signal, () => {
      // One Ctrl-C may arrive twice, from the terminal and from npm. A later one ends at once.
      if (ending && Date.now() - ending > 1000) process.exit(1);
      if (ending) return;
      ending = Date.now();
      void backend.stop().then(() => process.exit(0));
    });
  }
  // A fault in one request must not end everybody's work.
  process.on('uncaughtException', (error) => console.error(error));

  console.log(`The app is ready at ${backend.address}`);
  for (const { role, email, password } of DEMO_ACCOUNTS) {
    if (backend.context.accounts.find(email)) console.log(`  ${role.padEnd(10)} ${email.padEnd(30)} password ${password}`);
  }
  const password = DIRECTOR && (await nameDirector(backend.context, DIRECTOR));
  if (password) console.log(`  director   ${DIRECTOR}  password ${password}`);
  else if (!hasDirector(backend.context))
    console.log('Nobody runs this business yet. Start it once with DIRECTOR=you@example.com to name a director.');
  console.log(`Mails, texts and push messages appear at ${backend.address}/outbox`);
} catch (error) {
  console.error(explain(error));
  process.exit(1);
}

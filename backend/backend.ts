import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { environment } from '../src/environments/environment';
import { firestoreAccess, storageAccess } from './access/access';
import { readRules, type Service } from './access/rules';
import { openAccounts } from './accounts/accounts';
import { followAddress } from './address';
import type { Context } from './context';
import { seedDemo } from './demo/demo';
import { addEssentials } from './essentials';
import { openFiles } from './files/files';
import { firestoreAreas } from './firestore/calls';
import { openDisk } from './firestore/disk';
import { openDocuments } from './firestore/documents';
import { indexWatch } from './firestore/indexes';
import { records } from './firestore/records';
import { withoutSecrets } from './firestore/secrets';
import { billEventAreas } from './functions/bill-events';
import { endpointAreas } from './functions/endpoints';
import { functionAreas } from './functions/route';
import { ROUTES } from './functions/routes';
import { HttpError, readJson, sendJson, type Area } from './http';
import { MovableClock } from './jobs/clock';
import { startJobs, type RunningJobs } from './jobs/jobs';
import { gatherOldMarks } from './jobs/old-marks';
import { openOutbox } from './outbox';
import { openStandIn } from './payments/stand-in';
import { openMaker } from './maker/maker';
import { noteForgottenCharges } from './sales/charge';
import { finishRefunds } from './sales/refund';
import { serve } from './server';

export interface Settings {
  /** 0 takes any free port. */
  port: number;
  /** The folder that keeps everything. */
  data: string;
  /** The built app; null serves none. */
  app: string | null;
  /** Fills an empty database with the demo business. */
  demo: boolean;
  /** Lets requests move the clock: only for tests. */
  movableClock?: boolean;
}

export interface Backend {
  address: string;
  context: Context;
  stop(): Promise<void>;
}

/** Milliseconds for which a start waits for the card provider to say what has become of the last payments. The jobs ask again. */
const PATIENCE = 1000;

/** Keys of the business's providers: staff type them in, and nobody reads them again. */
const SECRETS = { 'config/email/sender': 'apiKey', 'config/twilio/config': 'authToken', 'config/stripe/hooks': 'secret' };

export async function startBackend({ port, data, app, demo, movableClock = false }: Settings): Promise<Backend> {
  const rules = (file: string, service: Service) => readRules(readFileSync(file, 'utf8'), service);
  const access = {
    own: rules('firestore.rules', 'cloud.firestore'),
    maker: rules('platform.rules', 'cloud.firestore'),
    files: rules('storage.rules', 'firebase.storage'),
  };
  const { projectId, storageBucket } = environment.firebaseConfig;
  const makerProject = environment.zuvoFirebaseConfig.projectId;
  const folder = prepare(data);

  const disk = openDisk(join(folder, 'documents'));
  const watchQueries = process.env['EXPLAIN'] ? indexWatch('firestore.indexes.json') : undefined;
  const own = records(openDocuments(projectId, disk, watchQueries));
  const maker = records(openDocuments(makerProject, disk));
  const empty = !own.documents.version;
  const clock = new MovableClock();
  const till = records(openDocuments('payments', disk));
  const payments = openStandIn(till, clock);
  const outbox = openOutbox(own, clock);
  // The parts read the address from here when they need it: it is known once the server listens.
  const place = { address: '', outbox };
  const { accounts, verify, ...signIn } = openAccounts(join(folder, 'accounts'), projectId, place);
  const context = Object.assign(place, { own, maker, accounts, payments, clock });
  const files = openFiles(join(folder, 'files'), storageBucket, {
    get address() {
      return context.address;
    },
    access: storageAccess(access.files, own.documents),
    verify,
  });

  const databases = new Map([
    [projectId, { documents: withoutSecrets(own.documents, SECRETS), access: firestoreAccess(access.own, own.documents) }],
    [makerProject, { documents: maker.documents, access: firestoreAccess(access.maker, maker.documents) }],
  ]);
  const areas = [
    ...firestoreAreas(databases, verify),
    ...signIn.areas(),
    ...files.areas(),
    ...payments.areas(),
    ...functionAreas(ROUTES, context, verify),
    ...billEventAreas(context),
    ...endpointAreas(context),
    ...outbox.areas(),
    ...(movableClock ? [clockArea(clock, () => jobs)] : []),
  ];
  let open = () => {};
  const ready = new Promise<void>((resolve) => (open = resolve));
  const server = await serve(
    areas.map((area) => after(ready, area)),
    { port, app },
  );
  context.address = `http://127.0.0.1:${server.port}`;
  await followAddress(own, disk, context.address);
  await gatherOldMarks(own);
  // Not earlier: they change the same records, and send links.
  const jobs = startJobs(context);
  if (demo) await seedDemo(context, files, empty);
  await addEssentials(context);
  await openMaker(context);
  const madeUp = noteForgottenCharges(context)
    .catch((error: unknown) => console.error('The last charges could not be looked through:', error))
    .then(() => finishRefunds(context));
  await Promise.race([madeUp, pause(PATIENCE, null, { ref: false })]);
  open();
  void jobs.tick(); // what fell due while nothing ran

  return {
    address: context.address,
    context,
    async stop() {
      await server.stop();
      await jobs.stop();
      await Promise.all([files.close(), signIn.close(), disk.close()]);
    },
  };
}

/** Clients of an earlier run knock at once: they wait until the data is complete. */
const after = (ready: Promise<void>, [prefix, handle, stop]: Area): Area => [
  prefix,
  async (...request) => {
    await ready;
    return handle(...request);
  },
  stop,
];

const clockArea = (clock: MovableClock, jobs: () => RunningJobs): Area => [
  '/clock',
  async (request, response) => {
    const { advance } = request.method === 'POST' ? await readJson(request) : {};
    if (typeof advance !== 'number' || !(advance >= 0)) throw new HttpError(400, 'The clock can only be moved ahead.');
    clock.advance(advance);
    await jobs().tick();
    await jobs().settled();
    sendJson(response, { now: clock.now() });
  },
];

/** Makes the folder if need be, and sees to it that it can be written. */
function prepare(data: string): string {
  const folder = resolve(data);
  const trial = join(folder, 'trial');
  try {
    makeFolder(folder);
    writeFileSync(trial, '');
    rmSync(trial);
  } catch {
    throw new Error(`The folder ${folder} can't be written.`);
  }
  return folder;
}

/** Node's own way of making parent folders too never ends where the system lets nobody write. */
function makeFolder(folder: string): void {
  if (existsSync(folder)) return;
  makeFolder(dirname(folder));
  mkdirSync(folder);
}

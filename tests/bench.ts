import { chromium, type Browser, type Page } from '@playwright/test';
import { readFileSync, rmSync } from 'node:fs';
import { brotliCompressSync } from 'node:zlib';

import { DEMO_ACCOUNTS } from '../backend/demo/accounts';
import { ZONE } from '../backend/demo/bookables';
import { BOOKINGS } from '../src/records/booking';
import { ORDERS, ORDERS_ARCHIVE } from '../src/records/order';
import { addDays, atTimeOfDay, startOfDay, wallClock } from '../src/rules/time';
import { startBackend, type RunningBackend } from './backend';
import { connectDirector } from './director';
import { growBusiness } from './grown-business';

const DATA = 'test-results/bench';
const BROWSER = { executablePath: process.env.CHROMIUM || undefined, args: ['--no-sandbox'] };
const table: { what: string; figure: string; wanted: string }[] = [];
const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];
const milliseconds = (value: number) => `${value.toFixed(value < 20 ? 1 : 0)} ms`;

async function client(browser: Browser, { address }: RunningBackend): Promise<Page> {
  const page = await browser.newPage();
  await connectDirector(page, address);
  return page;
}

/** The same, signed in as a customer. */
async function connectCustomer(page: Page, { address }: RunningBackend): Promise<void> {
  await connectDirector(page, address);
  const { email, password } = DEMO_ACCOUNTS.find(({ role }) => role === 'customer')!;
  await page.evaluate((as) => appSdk.signInWithEmailAndPassword(appSdk.ownProject().auth, as[0], as[1]), [email, password]);
}

/** Documents of half a kilobyte, 500 in a commit. */
const fill = (page: Page, collection: string, count: number) =>
  page.evaluate(
    async ([collection, count]) => {
      const { firestore } = appSdk.ownProject();
      for (let from = 0; from < count; from += 500) {
        const batch = appSdk.writeBatch(firestore);
        for (let index = from; index < from + 500; index++) {
          const record = { index, sent: 0, title: `Title ${index}`, text: 'abcdefgh '.repeat(45), tags: ['one', 'two'], at: new Date() };
          batch.set(appSdk.doc(firestore, collection, String(index)), record);
        }
        await batch.commit();
      }
    },
    [collection, count] as const,
  );

/** How long each write takes from one browser to the document of the other, and how long the first answer took. */
async function changes(writer: Page, reader: Page, collection: string, times: number) {
  const first = await reader.evaluate((collection) => {
    const begun = performance.now();
    const delays: number[] = [];
    return new Promise<number>((answered) => {
      appSdk.onSnapshot(appSdk.collection(appSdk.ownProject().firestore, collection), (found) => {
        const change = found.docChanges().at(-1);
        document.body.textContent = `${found.size} ${change?.doc.get('sent')}`;
        if (change?.type === 'modified') delays.push(performance.timeOrigin + performance.now() - change.doc.get('sent'));
        answered(performance.now() - begun);
      });
      Object.assign(window, { delays });
    });
  }, collection);
  await writer.evaluate(
    async ([collection, times]) => {
      for (let index = 0; index < times; index++) {
        const document = appSdk.doc(appSdk.ownProject().firestore, collection, String(index));
        await appSdk.updateDoc(document, { sent: performance.timeOrigin + performance.now() });
        await new Promise((done) => setTimeout(done, 20));
      }
    },
    [collection, times] as const,
  );
  await reader.waitForFunction((times) => (window as unknown as { delays: number[] }).delays.length >= times, times);
  return { first, delay: median(await reader.evaluate(() => (window as unknown as { delays: number[] }).delays)) };
}

/** From the first request to the first screen with something on it. */
async function firstScreen(page: Page, { address }: RunningBackend): Promise<number> {
  await page.goto(address, { waitUntil: 'commit' });
  const shown = await page.waitForFunction(() => {
    const screen = document.querySelector<HTMLElement>('ion-router-outlet > :not(.ion-page-hidden, .ion-page-invisible)');
    return screen?.innerText.trim() && performance.now();
  });
  return Number(await shown.jsonValue());
}

/** In a browser that was never here. */
async function coldStart(browser: Browser, backend: RunningBackend): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 414, height: 736 } });
  const time = await firstScreen(await context.newPage(), backend);
  await context.close();
  return time;
}

/** One visit on a phone, a quarter as quick as this machine and with a middling connection. Its browser is opened anew, as people do. */
async function phoneVisit(profile: string, backend: RunningBackend): Promise<number> {
  const phone = await chromium.launchPersistentContext(profile, { ...BROWSER, viewport: { width: 414, height: 736 } });
  const [page] = phone.pages();
  const tools = await phone.newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const speed = 10_000_000 / 8;
  await tools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 50,
    downloadThroughput: speed,
    uploadThroughput: speed,
  });
  const time = await firstScreen(page, backend);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.waitForTimeout(2000); // the service worker keeps what it needs
  await phone.close();
  return time;
}

/** First visits, each on another phone, and later ones on the same: only a profile that lasts keeps the app and its compiled code. */
async function onPhones(backend: RunningBackend): Promise<Record<'first' | 'visitor' | 'customer', number>> {
  const profiles = ['one', 'two', 'three'].map((name) => `${DATA}-phone-${name}`);
  const first: number[] = [];
  for (const profile of profiles) first.push(await phoneVisit(profile, backend));
  const [profile] = profiles;
  const later = async () => {
    const times: number[] = [];
    for (let time = 0; time < 7; time++) times.push(await phoneVisit(profile, backend));
    return median(times.slice(2));
  };
  const visitor = await later();
  const phone = await chromium.launchPersistentContext(profile, BROWSER);
  await connectCustomer(phone.pages()[0], backend);
  await phone.close();
  const customer = await later();
  for (const profile of profiles) rmSync(profile, { recursive: true, force: true });
  return { first: median(first), visitor, customer };
}

/** A shop of 1,000 products in 40 collections, made of what the demo business sells. */
const fillShop = (page: Page) =>
  page.evaluate(async () => {
    const { firestore } = appSdk.ownProject();
    const [mat, shelf] = [appSdk.doc(firestore, 'products/mat'), appSdk.doc(firestore, 'collections/collections/collections/yoga')];
    const [product, collection] = (await Promise.all([appSdk.getDoc(mat), appSdk.getDoc(shelf)])).map((found) => found.data());
    for (let place = 0; place < 40; place++) {
      const batch = appSdk.writeBatch(firestore);
      batch.set(appSdk.doc(shelf.parent, `shelf-${place}`), { ...collection, name: `Shelf ${place}` });
      for (let index = 0; index < 25; index++) batch.set(appSdk.doc(mat.parent), { ...product, index, collection: `shelf-${place}` });
      await batch.commit();
    }
  });

/** From a tap until something is on the screen that was not there before. */
async function answered(page: Page, tapped: string, shown: string): Promise<number> {
  await page.waitForTimeout(800); // until the page stands still
  return page.evaluate(
    ([tapped, shown]) => {
      const look = () => [...document.querySelectorAll(shown)].map((found) => found.textContent).join();
      const before = look();
      return new Promise<number>((done) => {
        const begun = performance.now();
        const watch = new MutationObserver(() => {
          if (look() === before) return;
          watch.disconnect();
          requestAnimationFrame(() => done(performance.now() - begun));
        });
        watch.observe(document, { subtree: true, childList: true, characterData: true });
        document.querySelector<HTMLElement>(`ion-router-outlet > :not(.ion-page-hidden) ${tapped}`)!.click();
      });
    },
    [tapped, shown],
  );
}

/** From a collection to its products, and from adding one to the cart to the new total. The first time, which fetches the code, is left out. */
async function shopping(browser: Browser, { address }: RunningBackend): Promise<{ list: number; total: number }> {
  const context = await browser.newContext({ viewport: { width: 414, height: 736 } });
  const lists: number[] = [];
  const totals: number[] = [];
  for (let time = 0; time < 6; time++) {
    const page = await context.newPage();
    await page.goto(`${address}/#/collections`);
    await page.locator('ion-item', { hasText: 'Shelf' }).first().waitFor();
    lists.push(await answered(page, 'app-record-card:last-of-type ion-item', '.tile'));
    await page.locator('.tile').first().click();
    await page.locator('.orderbutton').waitFor();
    totals.push(await answered(page, '.orderbutton', 'app-menu-cart ion-chip'));
    await page.close();
  }
  await context.close();
  return { list: median(lists.slice(1)), total: median(totals.slice(1)) };
}

/** As many bookings in next week's calendar of the massages, a quarter of an hour each. Some hours stay free. */
async function fillWeek(page: Page, count: number): Promise<void> {
  const monday = addDays(startOfDay(new Date(), ZONE), 8 - (wallClock(new Date(), ZONE).weekday || 7), ZONE);
  const times = Array.from({ length: count }, (_, index) => {
    const day = addDays(monday, index % 5, ZONE);
    return +atTimeOfDay(day, `${[7, 8, 9, 14, 15, 16, 17][Math.floor(index / 20) % 7]}:${(Math.floor(index / 5) % 4) * 15}`, ZONE);
  });
  await page.evaluate(async (times) => {
    const { firestore } = appSdk.ownProject();
    const bookings = appSdk.collection(firestore, 'bookings');
    const found = await appSdk.getDocs(appSdk.query(bookings, appSdk.where('bookableId', '==', 'massage')));
    for (let from = 0; from < times.length; from += 100) {
      const batch = appSdk.writeBatch(firestore);
      for (const [index, time] of times.slice(from, from + 100).entries()) {
        const [startTime, endTime] = [new Date(time), new Date(time + 15 * 60_000)];
        const more = { id: `filled-${from + index}`, uid: null, status: 'confirmed', startTime, endTime };
        batch.set(appSdk.doc(bookings, more.id), { ...found.docs[0].data(), ...more });
      }
      await batch.commit();
    }
  }, times);
}

/** From the choice of an appointment to the free times of its week, for a customer. */
async function freeTimes(browser: Browser, backend: RunningBackend): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 414, height: 736 } });
  let page = await context.newPage();
  await connectCustomer(page, backend);
  const times: number[] = [];
  for (let time = 0; time < 6; time++) {
    await page.close();
    page = await context.newPage();
    await page.goto(`${backend.address}/#/bookables/massage`);
    await page.locator('ion-radio').first().waitFor();
    times.push(await answered(page, 'ion-radio', '.times'));
  }
  await context.close();
  return median(times.slice(1));
}

/** A questionnaire whose every third question is asked only after "Yes" to the one before. */
const writeForm = (page: Page, count: number) =>
  page.evaluate(async (count) => {
    const { firestore } = appSdk.ownProject();
    const health = appSdk.doc(firestore, 'forms/forms/forms/health');
    const form = (await appSdk.getDoc(health)).data()!;
    const types = ['input_text', 'radio_select', 'text_area', 'input_text', 'range', 'toggle'];
    const items = Array.from({ length: count }, (_, index) => ({
      ...form['items'][0],
      id: String(index),
      name: `Question ${index + 1}`,
      type: types[index % types.length],
      conditionalItemId: index % 3 === 1 ? String(index - 1) : null,
      conditionalRequiredValue: 'Yes',
    }));
    await appSdk.setDoc(appSdk.doc(health.parent, 'long'), { ...form, index: -1, name: 'Long', displaySlides: false, items });
  }, count);

/** Answers the first text questions, each at the begin of a frame, and says when the next frame came. */
const answerTexts = (page: Page) =>
  page.evaluate(async () => {
    const frame = () => new Promise<number>((begun) => requestAnimationFrame(begun));
    const fields = [...document.querySelectorAll<HTMLInputElement>('app-form-item ion-input .native-input')].slice(0, 3);
    const times: number[] = [];
    for (const field of fields) {
      const questions = document.querySelector('app-form-sheet')!.textContent;
      await frame();
      const begun = await frame();
      field.value = 'Yes';
      field.dispatchEvent(new Event('input', { bubbles: true }));
      times.push((await frame()) - begun);
      if (document.querySelector('app-form-sheet')!.textContent === questions) throw new Error('No question followed.');
    }
    return times;
  });

/** From the list of forms to the first question, and from an answer to the question that it leads to. */
async function fillingForms(browser: Browser, { address }: RunningBackend): Promise<{ first: number; next: number }> {
  const context = await browser.newContext({ viewport: { width: 414, height: 736 } });
  const firsts: number[] = [];
  const nexts: number[] = [];
  for (let time = 0; time < 6; time++) {
    const page = await context.newPage();
    await page.goto(`${address}/#/forms`);
    await page.locator('ion-item', { hasText: 'Long' }).waitFor();
    firsts.push(await answered(page, 'ion-item', 'app-form-item'));
    await page.waitForTimeout(800); // until the page stands still
    nexts.push(...(await answerTexts(page)));
    await page.close();
  }
  await context.close();
  return { first: median(firsts.slice(1)), next: median(nexts) };
}

/** Desks with their collection, the field that orders them, and whether the latest come first (-1) or last (1). */
const DESKS = {
  orders: { path: 'orders', route: 'purchases/manager', field: 'time', order: -1 },
  bookings: { path: 'bookings', route: 'bookings/manager', field: 'startTime', order: 1 },
} as const;
type Desk = (typeof DESKS)[keyof typeof DESKS];

/** Open records by their hundreds at a location, like one of the demo business. */
const fillDesk = (page: Page, desk: Desk, count: number) =>
  page.evaluate(
    async ([{ path, field, order }, count]) => {
      const { firestore } = appSdk.ownProject();
      const records = appSdk.collection(firestore, path);
      const found = await appSdk.getDocs(appSdk.query(records, appSdk.where('paid', '==', false)));
      const record = found.docs[0].data();
      for (let first = 1; first <= count; first += 100) {
        const batch = appSdk.writeBatch(firestore);
        for (let minutes = first; minutes < first + 100; minutes++) {
          const id = `open-${minutes}`;
          batch.set(appSdk.doc(records, id), { ...record, id, uid: null, [field]: new Date(Date.now() + order * minutes * 60_000) });
        }
        await batch.commit();
      }
      await appSdk.updateDoc(appSdk.doc(firestore, 'users/demo-director'), { activeLocation: record.location });
    },
    [desk, count] as const,
  );

/** From a change of the address until its page shows something, once the page before stands still. */
async function opened(page: Page, route: string, shown: string): Promise<number> {
  await page.waitForTimeout(800);
  return page.evaluate(
    ([route, shown]) => {
      const begun = performance.now();
      return new Promise<number>((done) => {
        const watch = new MutationObserver(() => {
          if (!document.querySelector(shown)) return;
          watch.disconnect();
          requestAnimationFrame(() => done(performance.now() - begun));
        });
        watch.observe(document, { subtree: true, childList: true });
        location.hash = `#/${route}`;
      });
    },
    [route, shown],
  );
}

/** So many orders, bookings and filled forms of one customer, each like one that he has. */
const fillHistory = (page: Page, count: number) =>
  page.evaluate(async (count) => {
    const { firestore } = appSdk.ownProject();
    for (const [path, field] of [
      ['orders', 'time'],
      ['bookings', 'startTime'],
      ['forms', 'submissionTime'],
    ] as const) {
      // prettier-ignore
      const records = appSdk.collection(firestore, `users/demo-customer/${path}`);
      const record = (await appSdk.getDocs(records)).docs[0].data();
      for (let from = 0; from < count; from += 100) {
        const batch = appSdk.writeBatch(firestore);
        for (let index = from; index < from + 100; index++)
          batch.set(appSdk.doc(records, `old-${index}`), { ...record, id: `old-${index}`, [field]: new Date(index * 3_600_000) });
        await batch.commit();
      }
    }
  }, count);

/** Until staff see a customer's page, and until his orders stand there after a tap. */
async function customerPage(browser: Browser, { address }: RunningBackend): Promise<{ first: number; orders: number }> {
  const context = await browser.newContext({ viewport: { width: 414, height: 736 } });
  let page = await context.newPage();
  await connectDirector(page, address);
  const firsts: number[] = [];
  const orders: number[] = [];
  for (let time = 0; time < 6; time++) {
    await page.close();
    page = await context.newPage();
    await page.goto(`${address}/#/pos`);
    await page.getByText('coming soon').waitFor();
    firsts.push(await opened(page, 'controls/users/demo-customer', 'app-record-section'));
    orders.push(await answered(page, '[aria-label=Purchases] .fold', 'app-long-list'));
  }
  await context.close();
  return { first: median(firsts.slice(1)), orders: median(orders.slice(1)) };
}

/** Until a desk lists all that is open, until a new record stands on it, until a change of one shows. */
async function deskWork(browser: Browser, writer: Page, desk: Desk, { address }: RunningBackend) {
  const context = await browser.newContext({ viewport: { width: 1280, height: 800 } });
  let page = await context.newPage();
  await connectDirector(page, address);
  const lists: number[] = [];
  for (let time = 0; time < 6; time++) {
    await page.close();
    page = await context.newPage();
    await page.goto(`${address}/#/pos`);
    await page.getByText('coming soon').waitFor();
    lists.push(await opened(page, desk.route, '.desk ion-item-sliding'));
  }
  await page.waitForTimeout(800);

  // Each write carries its time as the customer's name, which the row shows.
  await page.evaluate(() => {
    const delays: number[] = [];
    let last = '';
    new MutationObserver(() => {
      const sent = document.querySelector('.desk h2')?.textContent?.trim() ?? '';
      if (sent === last || !/^\d/.test(sent)) return;
      last = sent;
      requestAnimationFrame(() => delays.push(performance.timeOrigin + performance.now() - parseFloat(sent)));
    }).observe(document, { subtree: true, childList: true, characterData: true });
    Object.assign(window, { delays });
  });
  const times = 20;
  const shown = async (change: boolean) => {
    await writer.evaluate(
      async ([{ path, field, order }, change, times]) => {
        const records = appSdk.collection(appSdk.ownProject().firestore, path);
        const record = (await appSdk.getDoc(appSdk.doc(records, 'open-1'))).data();
        for (let index = 0; index < times; index++) {
          const firstName = String(performance.timeOrigin + performance.now());
          const first = new Date(-order * Date.now()); // before all others
          if (change) await appSdk.updateDoc(appSdk.doc(records, `new-${times - 1}`), { firstName });
          else await appSdk.setDoc(appSdk.doc(records, `new-${index}`), { ...record, firstName, lastName: '', [field]: first });
          await new Promise((done) => setTimeout(done, 200));
        }
      },
      [desk, change, times] as const,
    );
    return median(await page.evaluate(() => (window as unknown as { delays: number[] }).delays.splice(0)));
  };
  const [row, change] = [await shown(false), await shown(true)];
  await context.close();
  return { list: median(lists.slice(1)), row, change };
}

/** Two people in the chat, each in a window of his own: from the press on "send" to the text on the other screen. */
async function chatting(browser: Browser, { address }: RunningBackend): Promise<number> {
  const [customer, staff] = await Promise.all(
    (['customer', 'staff'] as const).map(async (wanted) => {
      const context = await browser.newContext({ viewport: { width: 414, height: 736 } });
      const door = await context.newPage();
      await connectDirector(door, address);
      const { email, password } = DEMO_ACCOUNTS.find(({ role }) => role === wanted)!;
      await door.evaluate((as) => appSdk.signInWithEmailAndPassword(appSdk.ownProject().auth, as[0], as[1]), [email, password]);
      const page = await context.newPage();
      await page.goto(`${address}/#/${wanted === 'customer' ? 'support' : 'supportStaffIndex'}`);
      await door.close();
      return page;
    }),
  );
  const write = (page: Page, text: string) => page.getByRole('textbox', { name: 'Message' }).fill(text);
  const send = (page: Page) =>
    page.evaluate(() => {
      const begun = performance.timeOrigin + performance.now();
      document.querySelector<HTMLElement>('app-chat .send')!.click();
      return begun;
    });
  await write(customer, 'Hello');
  await send(customer);
  await staff.locator('ion-item', { hasText: 'Hello' }).click();
  await staff.locator('app-chat p', { hasText: 'Hello' }).waitFor();

  const delays: number[] = [];
  for (let turn = 0; turn < 20; turn++) {
    const [writer, reader] = turn % 2 ? [staff, customer] : [customer, staff];
    const text = `Message ${turn}`;
    await write(writer, text);
    await reader.evaluate((text) => {
      const shown = new Promise<number>((done) => {
        const watch = new MutationObserver(() => {
          if (![...document.querySelectorAll('app-chat p')].some((found) => found.textContent === text)) return;
          watch.disconnect();
          requestAnimationFrame(() => done(performance.timeOrigin + performance.now()));
        });
        watch.observe(document, { subtree: true, childList: true, characterData: true });
      });
      Object.assign(window, { shown: () => shown });
    }, text);
    const begun = await send(writer);
    delays.push((await reader.evaluate(() => (window as unknown as { shown: () => Promise<number> }).shown())) - begun);
  }
  await Promise.all([customer, staff].map((page) => page.context().close()));
  return median(delays);
}

/** Counts the documents that the database sends to the page: a hosted one bills each. */
function countDocuments(): void {
  const { fetch } = window;
  Object.assign(window, { documents: 0 });
  const count = async ({ body }: Response) => {
    let rest = '';
    for await (const text of body!.pipeThrough(new TextDecoderStream()) as unknown as AsyncIterable<string>) {
      const parts = (rest + text).split('"document":{"name"');
      (window as unknown as { documents: number }).documents += parts.length - 1;
      rest = parts[parts.length - 1].slice(-17); // half a word may stand at the end
    }
  };
  window.fetch = async (...request) => {
    const answer = await fetch(...request);
    if (/\/Listen\/|:runQuery/.test(answer.url)) void count(answer.clone()).catch(() => {}); // a stream that was cut off
    return answer;
  };
}

/** What staff open day by day, what is there only once the records are, and of what all is listed, not a hundred at most. */
const STAFF_PAGES: [what: string, route: string, shown: string, all?: string][] = [
  ['the order desk', 'purchases/manager', '.desk ion-item-sliding', ORDERS],
  ['the booking desk', 'bookings/manager', '.desk ion-item-sliding', BOOKINGS],
  ["the customers' list", 'controls/users', 'app-face'],
  ['the subscriptions', 'subscriptions/manager', '.desk ion-item'],
  ['the profile auditor', 'profileAuditor', '.table section'],
  ['the media library', 'mediaUploader', 'ion-thumbnail'],
];

/** What a customer's start reads after five good years, and how long staff wait for their pages, without the first time that fetches the code. */
async function grownBusiness(browser: Browser, { address }: RunningBackend): Promise<void> {
  const context = await browser.newContext({ viewport: { width: 1280, height: 800 } });
  const door = await context.newPage();
  await connectDirector(door, address);
  await context.addInitScript(countDocuments);
  const start = async (wanted: string): Promise<Page> => {
    const { email, password } = DEMO_ACCOUNTS.find(({ role }) => role === wanted)!;
    await door.evaluate((as) => appSdk.signInWithEmailAndPassword(appSdk.ownProject().auth, as[0], as[1]), [email, password]);
    const page = await context.newPage();
    await page.goto(address);
    await page.waitForTimeout(2000);
    return page;
  };
  const documents = (page: Page) => page.evaluate(() => (window as unknown as { documents: number }).documents);
  const stored = (path: string, since?: Date) =>
    door.evaluate(
      async ([path, since]) => {
        const records = appSdk.collection(appSdk.ownProject().firestore, path);
        const wanted = since ? appSdk.query(records, appSdk.where('time', '>=', since)) : records;
        return (await appSdk.getCountFromServer(wanted)).data().count;
      },
      [path, since] as const,
    );
  /** Beside what it lists a page may read 30 documents: settings, and a desk's first 16 records again, which show before the rest. */
  const note = (what: string, time: number, read: number, listed: number) =>
    table.push({
      what: `${what} after five years`,
      figure: `${milliseconds(time)}, ${read} documents`,
      wanted: `700 ms, ${listed + 30} documents`,
    });

  const visit = await start('customer');
  table.push({ what: "a customer's start after five years", figure: `${await documents(visit)} documents`, wanted: '40 documents' });
  await visit.close();
  for (const first of [true, false]) {
    const page = await start('director');
    for (const [what, route, shown, all] of STAFF_PAGES) {
      const before = await documents(page);
      const time = await opened(page, route, shown);
      await page.waitForTimeout(500); // what else the page reads
      if (!first) note(what, time, (await documents(page)) - before, all ? await stored(all) : 100);
    }
    await opened(page, 'purchases/report', '.column .panel');
    await page.getByRole('button', { name: 'Clear' }).click(); // the week that it opens with
    const before = await documents(page);
    const time = await answered(page, 'app-period div:nth-of-type(2) ion-chip:last-of-type', '.column .panel');
    const month = startOfDay(addDays(new Date(), -29, ZONE), ZONE);
    if (!first) note("a month's orders", time, (await documents(page)) - before, await stored(ORDERS_ARCHIVE, month));
    await page.close();
  }
  await context.close();
}

/** What every start fetches: the scripts of the page and all that they import at once. */
function startUpCode(): number {
  const wanted = [...readFileSync('dist/app/index.html', 'utf8').matchAll(/(?:src|href)="([\w-]+\.js)"/g)].map(([, name]) => name);
  const scripts = new Set(wanted);
  let size = 0;
  for (const name of scripts) {
    const code = readFileSync(`dist/app/${name}`);
    size += brotliCompressSync(code).length;
    for (const [, imported] of code.toString('utf8').matchAll(/(?:from|import)\s*"\.\/([\w-]+\.js)"/g)) scripts.add(imported);
  }
  return size;
}

setTimeout(() => {
  console.error('The measurements hang.');
  process.exit(1);
}, 600_000).unref();
rmSync(DATA, { recursive: true, force: true });
const launch = () => chromium.launch(BROWSER);
const [one, other] = [await launch(), await launch()];
let backend = await startBackend(DATA);
const [writer, reader] = [await client(one, backend), await client(other, backend)];

await fill(writer, 'news', 500);
const small = await changes(writer, reader, 'news', 100);
table.push({ what: 'a write until the other browser has it', figure: milliseconds(small.delay), wanted: '10 ms' });

await fill(writer, 'media', 5000);
const large = await changes(writer, reader, 'media', 20);
table.push({ what: 'first answer with 5,000 documents', figure: milliseconds(large.first), wanted: '700 ms' });
table.push({ what: 'a change in 5,000 documents', figure: milliseconds(large.delay), wanted: '80 ms' });

const starts: number[] = [];
for (let time = 0; time < 5; time++) starts.push(await coldStart(one, backend));
table.push({ what: 'first visit until the first screen', figure: milliseconds(median(starts)), wanted: '700 ms' });
table.push({ what: 'start-up code, compressed', figure: `${Math.round(startUpCode() / 1000)} kB`, wanted: '400 kB' });

const phone = await onPhones(backend);
table.push({ what: 'first visit on a phone', figure: milliseconds(phone.first), wanted: '1800 ms' });
table.push({ what: "a visitor's return on a phone", figure: milliseconds(phone.visitor), wanted: '1200 ms' });
table.push({ what: "a customer's return on a phone", figure: milliseconds(phone.customer), wanted: '1600 ms' });

await fillShop(writer);
const { list, total } = await shopping(one, backend);
table.push({ what: 'from a collection to its products', figure: milliseconds(list), wanted: '80 ms' });
table.push({ what: 'from "add" to the new total', figure: milliseconds(total), wanted: '30 ms' });

await fillWeek(writer, 300);
table.push({ what: 'free times of a week with 300 bookings', figure: milliseconds(await freeTimes(one, backend)), wanted: '100 ms' });

await writeForm(writer, 60);
const { first, next } = await fillingForms(one, backend);
table.push({ what: 'from the forms to a form of 60 questions', figure: milliseconds(first), wanted: '150 ms' });
table.push({ what: 'an answer until the question after it', figure: milliseconds(next), wanted: '17 ms' });

await fillDesk(writer, DESKS.orders, 500);
const orders = await deskWork(one, writer, DESKS.orders, backend);
table.push({ what: 'the order desk with 500 open orders', figure: milliseconds(orders.list), wanted: '200 ms' });
table.push({ what: 'an order until its row on the open desk', figure: milliseconds(orders.row), wanted: '40 ms' });
table.push({ what: 'a change of one of 500 orders on the desk', figure: milliseconds(orders.change), wanted: '50 ms' });

await fillDesk(writer, DESKS.bookings, 500);
const bookings = await deskWork(one, writer, DESKS.bookings, backend);
table.push({ what: 'a booking until its row on the open desk', figure: milliseconds(bookings.row), wanted: '50 ms' });

table.push({ what: 'a message until it stands on the other screen', figure: milliseconds(await chatting(one, backend)), wanted: '50 ms' });

await fillHistory(writer, 1000);
const customer = await customerPage(one, backend);
table.push({ what: 'a customer with 3,000 records', figure: milliseconds(customer.first), wanted: '300 ms' });
table.push({ what: 'his 1,000 orders', figure: milliseconds(customer.orders), wanted: '1000 ms' });

const grown = `${DATA}-grown`;
rmSync(grown, { recursive: true, force: true });
await (await startBackend(grown)).stop();
await growBusiness(grown, Number(process.env['CUSTOMERS'] ?? 1000)); // a large business has 10,000
const old = await startBackend(grown);
await grownBusiness(one, old);
await old.stop();
rmSync(grown, { recursive: true, force: true });

await fill(writer, 'products', 50_000);
await Promise.all([one.close(), other.close()]);
await backend.stop();
const begun = performance.now();
// On another port it would first write all picture addresses anew.
backend = await startBackend(DATA, Number(new URL(backend.address).port));
table.push({ what: 'backend ready with 50,000 documents', figure: milliseconds(performance.now() - begun), wanted: '500 ms' });
table.push({ what: 'its memory', figure: `${backend.memory()} MB`, wanted: '180 MB' });
await backend.stop();
rmSync(DATA, { recursive: true, force: true });

for (const { what, figure, wanted } of table) console.log(`${what.padEnd(46)} ${figure.padStart(20)}   wanted: under ${wanted}`);

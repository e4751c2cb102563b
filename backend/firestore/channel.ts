import { randomBytes } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Area, HttpError, readBody } from '../http';
import { understand } from '../turns';
import { errorBody } from './errors';
import { DatabaseError } from './types';

/** One side of a conversation. Whatever it throws ends the conversation with that error. */
export interface Stream {
  /** Takes the messages of one request, in order; the next ones wait until it is done. */
  receive(messages: Message[]): void | Promise<void>;
  close?(): void;
}

export type Message = Record<string, unknown>;

/** Starts the conversation that a client asked for. `authorization` is the header of the same name. */
export type Open = (channel: Channel, service: string, database: string, authorization: string | undefined) => Stream | Promise<Stream>;

const KEEP_ALIVE = 30_000;
/** A client that lost its connection may come back this long. A closed tab never says goodbye. */
const FORGET_AFTER = 90_000;
/** The browser keeps the whole text of an answer, so a new one is begun now and then. */
const LONGEST_ANSWER = 1_000_000;
/** Ten waiting batches may come at once, percent-encoded. */
const LARGEST_REQUEST = 20_000_000;
/** A channel is opened before anybody has asked who is there, and begins with greetings and questions only. */
const LARGEST_OPENING = 1_000_000;
const LONGEST_HEADERS = 16_000;
const MOST_MESSAGES = 10_000;
/** Twice the largest document. */
const LONGEST_MESSAGE = 2_000_000;
/** Each open page of the app has two. */
const MOST_CHANNELS = 2000;
/** Characters that one channel keeps in memory, and all of them together. */
const MOST_HELD = 100_000_000;
const MOST_HELD_BY_ALL = 400_000_000;
const TEXT = { 'Content-Type': 'text/plain; charset=utf-8', 'Cache-Control': 'no-store', 'X-Content-Type-Options': 'nosniff' };

/**
 * A lasting conversation over plain HTTP: small POSTs bring the client's messages, one GET that is never finished takes the answers.
 * Both directions are numbered, so that nothing is lost or counted twice when a connection breaks.
 */
export class Channel {
  readonly id = randomBytes(16).toString('base64url');
  /** Who is signed in here. */
  owner = '';
  /** Until when the sign-in behind this channel is valid. */
  expires = Infinity;

  private waiting: { number: number; text: string }[] = [];
  private last = 0;
  private written = 0;
  private answer: ServerResponse | null = null;
  /** The last one, which may be on its way still when it has ended here. */
  private sent: ServerResponse | null = null;
  private answerLength = 0;
  private once = false;
  private flushing = false;
  private heard = Date.now();
  /** Characters of what has arrived and is not worked off, of what was said and is not acknowledged, and of what is listened to. */
  private held = 0;
  private static heldByAll = 0;
  private static readonly all = new Set<Channel>();

  private next = 0;
  private early = new Map<number, string>();
  private stream: Stream | null = null;
  private work: Promise<void>;
  /** Starts the work. Until the client listens there is nobody to answer. */
  private begin = () => {};
  /** Nothing more is taken from the client. */
  over = false;
  /** Nobody knows this channel any more. */
  dropped = false;

  constructor(open: (channel: Channel) => Stream | Promise<Stream>) {
    Channel.all.add(this);
    const begun = new Promise<void>((begin) => (this.begin = begin));
    this.work = this.guard(async () => {
      await begun;
      if (this.over) return;
      const stream = await open(this);
      if (this.over) stream.close?.();
      else this.stream = stream;
    });
  }

  send(message: object): void {
    this.sendText(JSON.stringify(message));
  }

  sendText(message: string): void {
    this.put(`[${message}]`);
  }

  /** Tells the client what went wrong and hears nothing more: it repeats what was not answered on a new channel. */
  fail(error: unknown): void {
    if (this.over) return;
    this.send(errorBody(error));
    this.end();
  }

  /** Messages arrive twice after a lost answer and out of order when several requests are under way; each is handled once, in order. */
  receive(form: ReadonlyMap<string, string>): void {
    const first = Number(form.get('ofs') ?? 0);
    const count = Number(form.get('count') ?? 0);
    if (!(first >= 0 && first < this.next + MOST_MESSAGES && count <= MOST_MESSAGES))
      throw new HttpError(400, 'The messages are not numbered.');
    for (let i = 0; i < count; i++) {
      const text = form.get(`req${i}___data__`);
      if (text === undefined || first + i < this.next || this.early.has(first + i)) continue;
      this.hold(text.length);
      if (this.dropped) return;
      this.early.set(first + i, copyOf(text));
    }
    const texts: string[] = [];
    for (let text; (text = this.early.get(this.next)) !== undefined; this.next++) {
      this.early.delete(this.next);
      texts.push(text);
    }
    if (!texts.length) return;
    this.work = this.work.then(async () => {
      await this.guard(async () => this.stream?.receive(await Promise.all(texts.map((text) => understand(text, readMessage)))));
      this.hold(-lengthOf(texts));
    });
  }

  /** The client waits for answers on this connection from now on; `known` is the last number it has. */
  connect(response: ServerResponse, known: number, once: boolean): void {
    // Whoever asks anew has given up the last answer. What he has not read of it would stay in memory.
    if (this.sent?.req.socket !== response.req.socket) this.sent?.destroy();
    this.sent = response;
    response.writeHead(200, { ...TEXT, 'X-Accel-Buffering': 'no' });
    this.answer = response;
    this.answerLength = 0;
    this.once = once;
    response.on('close', () => {
      this.heard = Date.now();
      if (this.answer === response) this.answer = null;
    });
    this.acknowledge(known);
    this.written = known;
    // The client takes silence for a proxy that holds answers back, and would ask again for each one.
    if (!this.waiting.length && !once) this.put('["noop"]');
    this.flush();
    // A large first answer takes longer to make than the client's patience, so the first byte goes ahead of it.
    setImmediate(this.begin);
  }

  acknowledge(known: number): void {
    this.heard = Date.now();
    const covered = this.waiting.findIndex((entry) => entry.number > known);
    const gone = this.waiting.splice(0, covered < 0 ? this.waiting.length : covered);
    this.hold(-lengthOf(gone.map(({ text }) => text)));
  }

  get connected(): boolean {
    return this.answer !== null;
  }

  /** Whether a down channel is open, the last number made for the client, and how much of it is not acknowledged. */
  get state(): [number, number, number] {
    return [this.answer ? 1 : 0, this.last, lengthOf(this.waiting.map(({ text }) => text))];
  }

  /** Called regularly: keeps the connection alive. Answers false when the client is gone for good. */
  tick(now: number): boolean {
    if (now > this.expires) this.fail(new DatabaseError('UNAUTHENTICATED', 'The sign-in has expired.'));
    if (this.answer) this.put('["noop"]');
    return !this.dropped && (this.answer !== null || now - this.heard < FORGET_AFTER);
  }

  /** Lets the message that is being worked on finish, then sends the client away. */
  async stop(): Promise<void> {
    this.end();
    await this.work;
    this.put('["stop"]');
    this.flush();
    this.answer?.end();
  }

  end(): void {
    this.over = true;
    this.begin();
    this.stream?.close?.();
    this.stream = null;
  }

  /** Lets go of everything at once. A client that still comes is sent to a new channel and repeats there what was not answered. */
  drop(): void {
    this.hold(-this.held);
    this.dropped = true;
    Channel.all.delete(this);
    this.end();
    this.acknowledge(Infinity);
    this.early.clear();
    this.sent?.destroy();
  }

  /** Counts what is kept for this client, or no more. Who takes most makes room for the others, at once: what fills the memory ends everybody's work. */
  hold(length: number): void {
    if (this.dropped) return;
    this.held += length;
    Channel.heldByAll += length;
    if (this.held > MOST_HELD) this.drop();
    if (Channel.heldByAll > MOST_HELD_BY_ALL) [...Channel.all].reduce((a, b) => (b.held > a.held ? b : a)).drop();
  }

  private async guard(work: () => void | Promise<void> | undefined): Promise<void> {
    try {
      await work();
    } catch (error) {
      this.fail(error);
    }
  }

  private put(payload: string): void {
    if (this.dropped) return;
    this.last++;
    const text = `[${this.last},${payload}]`;
    this.waiting.push({ number: this.last, text });
    this.hold(text.length);
    if (this.flushing) return;
    this.flushing = true;
    // One frame for all that this turn produces: twenty thousand documents make one event on the screen, not as many.
    setImmediate(() => {
      this.flushing = false;
      this.flush();
    });
  }

  private flush(): void {
    if (!this.answer) return;
    const fresh = this.waiting.filter((entry) => entry.number > this.written);
    if (!fresh.length) return;
    // The rest waits for the next answer: as one text, and once more on its way, it would take a lot of time and memory.
    let length = 0;
    const part = fresh.filter((entry) => length <= LONGEST_ANSWER && (length += entry.text.length));
    const text = `[${part.map((entry) => entry.text).join(',')}]`;
    // The length counts UTF-16 units, as the client's own text does, not bytes.
    this.answer.write(`${text.length}\n${text}`);
    this.written = part.at(-1)!.number;
    this.answerLength += text.length;
    if (this.once || this.answerLength > LONGEST_ANSWER) {
      this.answer.end();
      this.answer = null;
      this.heard = Date.now();
    }
  }
}

/** Answers `…/<service>/channel` below the prefix. */
export function channelArea(prefix: string, open: Open): Area {
  const channels = new Map<string, Channel>();
  let stopping = false;
  const clock = setInterval(() => {
    const now = Date.now();
    for (const channel of channels.values()) if (!channel.tick(now)) drop(channel);
  }, KEEP_ALIVE * 0.7).unref();

  const drop = (channel: Channel) => {
    channels.delete(channel.id);
    channel.drop();
  };

  /** Whoever has most pages open makes room for another one. Visitors count as one person, since nobody knows who they are. */
  const makeRoom = () => {
    if (channels.size < MOST_CHANNELS) return;
    const all = [...channels.values()];
    const counts = new Map<string, number>();
    for (const { owner } of all) counts.set(owner, (counts.get(owner) ?? 0) + 1);
    const [most] = [...counts].reduce((a, b) => (b[1] > a[1] ? b : a));
    const crowd = all.filter(({ owner }) => owner === most);
    drop(crowd.find(({ connected }) => !connected) ?? crowd[0]);
  };

  function begin(form: ReadonlyMap<string, string>, service: string, database: string): Channel {
    if (stopping) throw new HttpError(503, 'The backend is stopping.');
    const headers = copyOf(form.get('headers') ?? '');
    if (headers.length > LONGEST_HEADERS) throw new HttpError(431, 'The headers are too long.');
    const authorization = /^authorization: *(.+?)\r?$/im.exec(headers)?.[1];
    const channel = new Channel((channel) => open(channel, service, database, authorization));
    channels.set(channel.id, channel);
    return channel;
  }

  async function handle(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    const service = /^(\w+)\/channel$/.exec(url.pathname.slice(prefix.length))?.[1];
    if (!service) throw new HttpError(404, 'There is no such service.');
    const query = url.searchParams;
    const id = query.get('SID');
    const channel = id === null ? null : channels.get(id);
    if (channel === undefined || channel?.dropped) return sendText(response, 'Unknown SID', 400);
    const known = Number(query.get('AID')) || 0;

    if (request.method === 'GET' && channel) return channel.connect(response, known, query.get('CI') === '1');
    if (request.method !== 'POST') throw new HttpError(405, 'This channel takes GET and POST.');
    if (channel && query.get('TYPE') === 'terminate') {
      drop(channel);
      return sendText(response, '');
    }
    const body = await readBody(request, channel ? LARGEST_REQUEST : LARGEST_OPENING);
    const form = await understand(body.toString('utf8'), readForm);
    if (channel) {
      channel.acknowledge(known);
      channel.receive(form);
      return sendText(response, frame(channel.state));
    }
    makeRoom();
    const opened = begin(form, service, query.get('database') ?? '');
    opened.receive(form);
    sendText(response, frame([[0, ['c', opened.id, '', 8, 14, KEEP_ALIVE]]]));
  }

  async function stop(): Promise<void> {
    stopping = true;
    clearInterval(clock);
    await Promise.all([...channels.values()].map((channel) => channel.stop()));
    channels.clear();
  }

  return [prefix, handle, stop];
}

const readForm = (text: string): ReadonlyMap<string, string> => new Map(new URLSearchParams(text.split('&', MOST_MESSAGES + 10).join('&')));

function readMessage(text: string): Message {
  if (text.length > LONGEST_MESSAGE) throw new DatabaseError('INVALID_ARGUMENT', 'A message is too long.');
  try {
    const message: unknown = JSON.parse(text);
    if (message && typeof message === 'object') return message as Message;
  } catch {
    // refused below
  }
  throw new DatabaseError('INVALID_ARGUMENT', 'A message is not valid JSON.');
}

/** A part of a long text would keep all of it in memory. */
const copyOf = (text: string) => Buffer.from(text).toString();
const lengthOf = (texts: string[]) => texts.reduce((sum, text) => sum + text.length, 0);

function frame(value: unknown): string {
  const text = JSON.stringify(value);
  return `${text.length}\n${text}`;
}

function sendText(response: ServerResponse, text: string, status = 200): void {
  response.writeHead(status, { ...TEXT, 'Content-Length': Buffer.byteLength(text) });
  response.end(text);
}

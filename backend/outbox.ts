import { escaped } from '../src/rules/markup';
import type { Clock, Message, Outbox, RecordBatch, Records } from './context';
import { sendJson, type Area } from './http';

/** No rule names this collection, so only the server reaches it. */
export const OUTBOX = 'outbox';
const SHOWN = 200;

/** Mails, texts and push messages that a hosted project would send. They stand here instead, for the person at this machine. */
export function openOutbox(own: Records, clock: Clock) {
  let newest = 0;
  let written: Promise<unknown> = Promise.resolve();

  const messages = async (): Promise<Message[]> => {
    await written;
    return own.readList(OUTBOX, { orderBy: ['-at'], limit: SHOWN });
  };

  return {
    send(message: Omit<Message, 'at'>, batch?: RecordBatch): void {
      // Two messages of one moment keep their order.
      newest = Math.max(newest + 1, clock.now().getTime());
      const [path, record] = [`${OUTBOX}/${own.newId()}`, { ...message, at: new Date(newest) }];
      if (batch) return batch.replace(path, record);
      const stored = own.replace(path, record);
      written = Promise.all([written, stored]).catch((error: unknown) => console.error('A message did not reach the outbox:', error));
    },
    areas(): Area[] {
      return [
        ['/outbox.json', async (_request, response) => sendJson(response, await messages())],
        [
          '/outbox',
          async (_request, response) => {
            response.writeHead(200, {
              'Content-Type': 'text/html; charset=utf-8',
              'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'",
              'Referrer-Policy': 'no-referrer',
            });
            response.end(page(await messages()));
          },
        ],
      ];
    },
  } satisfies Outbox & Record<string, unknown>;
}

const KINDS = { mail: 'Mail', text: 'Text', push: 'Push' } as const;

function page(messages: Message[]): string {
  const cards = messages.map(
    (message) => `<article>
<p>${KINDS[message.kind]} to <b>${escaped(message.to)}</b> <time>${message.at.toLocaleString('en-AU')}</time></p>
<h2>${escaped(message.subject)}</h2>
<div>${linked(message.body)}</div>
</article>`,
  );
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Outbox</title>
<style>
body { margin: 0 auto; max-width: 640px; padding: 16px; background: #f3f4f6; color: #24262b; font: 16px/1.5 system-ui, sans-serif }
h1 { font-size: 24px } h2 { font-size: 17px; margin: 4px 0 }
article { background: #fff; border-radius: 10px; margin: 12px 0; padding: 16px; overflow-wrap: anywhere }
article p { margin: 0; font-size: 14px; color: #5f636b } time { display: block } div { white-space: pre-wrap }
a { display: inline-block; max-width: 100%; overflow: hidden; vertical-align: middle; padding: 8px 0; color: #0b57d0; text-overflow: ellipsis; white-space: nowrap }
</style>
<h1>Outbox</h1>
<p>Messages that this machine would have sent. Load the page again for new ones.</p>
${cards.join('\n') || '<article>Nothing has been sent yet.</article>'}
</html>`;
}

/** Only web addresses become links, without the full stop or bracket that ends the sentence around them. */
const linked = (text: string) =>
  text
    .split(/(https?:\/\/[^\s<>"]*[^\s<>".,;:!?)])/)
    .map((part, index) => (index % 2 ? `<a href="${escaped(part)}">${escaped(part)}</a>` : escaped(part)))
    .join('');

import type { CardFacts, CardSource } from '../../src/records/payment';
import { cardBrand, cardProblems, digits, fullYear } from '../../src/rules/card';
import { HOUR } from '../../src/rules/duration';
import type { Clock } from '../context';
import { newId } from '../firestore/paths';
import { HttpError, readJson, sendJson, type Area } from '../http';

/** Well-known test numbers, each refused in its own way: when the card is saved, or only when it is charged. */
const REFUSED: Record<string, { at: 'save' | 'charge'; message: string }> = {
  '4000000000000002': { at: 'save', message: 'Your card was declined.' },
  '4000000000000069': { at: 'save', message: 'Your card has expired.' },
  '4000000000000127': { at: 'save', message: "Your card's security code is incorrect." },
  '4000000000000341': { at: 'charge', message: 'Your card was declined.' },
  '4000000000009995': { at: 'charge', message: 'Your card has insufficient funds.' },
};

/** All that is kept of a typed card: never its number or code. */
export interface TypedSource {
  object: CardSource['object'];
  facts: CardFacts;
  refusal: { at: 'save' | 'charge'; message: string } | null;
  typed: Date;
}

const KEPT = HOUR;
const MOST = 10_000;

/** Takes typed cards from browsers and phones and hands out sources. One that is not saved within the hour, or before many others come, is forgotten. */
export function openTypedCards(clock: Clock) {
  const sources = new Map<string, TypedSource>();

  function accept(body: Record<string, unknown>): { id: string } {
    const now = clock.now();
    const typed = (field: string) => String(body[field] ?? '').slice(0, 30);
    const card = { number: typed('number'), month: typed('month'), year: typed('year'), cvc: typed('cvc') };
    const [problem] = cardProblems(card, now);
    if (problem) throw new HttpError(402, problem.message);
    for (const [id, { typed }] of sources) {
      if (sources.size < MOST && +typed > +now - KEPT) break; // the oldest stands first
      sources.delete(id);
    }

    const number = digits(card.number);
    const object = body['object'] === 'card' ? 'card' : 'source';
    const id = `${object === 'card' ? 'tok' : 'src'}_${newId()}`;
    const facts = {
      brand: cardBrand(number),
      last4: number.slice(-4),
      exp_month: Number(digits(card.month)),
      exp_year: fullYear(card.year),
    };
    sources.set(id, { object, facts, refusal: REFUSED[number] ?? null, typed: now });
    return { id };
  }

  return {
    accept,
    /** A source can be used once. */
    take(id: string): TypedSource {
      const source = sources.get(id);
      if (!source) throw new HttpError(404, 'This card is not known. Please enter it again.');
      sources.delete(id);
      return source;
    },
    area(path: string): Area {
      return [
        path,
        async (request, response) => {
          try {
            sendJson(response, accept(request.method === 'POST' ? await readJson(request, 2000) : {}));
          } catch (error) {
            if (!(error instanceof HttpError)) throw error;
            sendJson(response, { message: error.message }, error.status);
          }
        },
      ];
    },
  };
}

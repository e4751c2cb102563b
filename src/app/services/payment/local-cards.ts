import { environment } from '../../../environments/environment';
import { LOCAL_CARDS } from '../../../records/payment';
import type { TypedCard } from '../../../rules/card';

/** Hands a typed card to the provider's stand-in, which keeps neither number nor code. Fails with its reason. */
export async function sourceOf(card: TypedCard, object: 'card' | 'source'): Promise<{ id: string }> {
  const sent = fetch(environment.functionsURL + LOCAL_CARDS, { method: 'POST', body: JSON.stringify({ ...card, object }) });
  const answer = await sent.catch(() => {
    throw new Error('There is no connection. Please try again.');
  });
  const { id, message } = (await answer.json()) as { id?: string; message?: string };
  if (!id) throw new Error(message);
  return { id };
}

import { environment } from '../../../environments/environment';
import { LOCAL_CARDS } from '../../../records/payment';
import type { TypedCard } from '../../../rules/card';
import { NO_CONNECTION } from '../uiFeedback/uiFeedback.service';
import { isUnanswered } from '../unanswered';

/** Hands a typed card to the provider's stand-in, which keeps neither number nor code. Fails with its reason. */
export async function sourceOf(card: TypedCard, object: 'card' | 'source'): Promise<{ id: string }> {
  const sent = fetch(environment.functionsURL + LOCAL_CARDS, { method: 'POST', body: JSON.stringify({ ...card, object }) });
  const answer = await sent.catch(() => null);
  if (!answer || isUnanswered(answer.status)) throw new Error(NO_CONNECTION);
  const { id, message } = (await answer.json()) as { id?: string; message?: string };
  if (!id) throw new Error(message);
  return { id };
}

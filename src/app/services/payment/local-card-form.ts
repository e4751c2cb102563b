import { cardLengths, cardProblems, digits, type TypedCard } from '../../../rules/card';
import type { CardChange, CardForm } from './card-form';
import { sourceOf } from './local-cards';

/** The fields stand in a root of their own, as far from the page's code and styles as the provider's form is. */
const FORM = `
<style>
  :host, div { display: flex; flex-wrap: wrap; gap: 4px 16px }
  input { min-width: 0; height: 44px; padding: 0; border: 0; outline: 0; background: none; color: inherit; font: inherit; font-size: 18px; letter-spacing: .02em }
  input::placeholder { color: inherit; opacity: .6 }
  [name=number] { flex: 1 1 240px } [name=expiry] { width: 84px } [name=cvc] { width: 60px }
</style>
<input name="number" aria-label="Card number" placeholder="Card number" inputmode="numeric" autocomplete="cc-number">
<div><input name="expiry" aria-label="Expiry date" placeholder="MM / YY" inputmode="numeric" autocomplete="cc-exp">
<input name="cvc" aria-label="Security code" placeholder="CVC" inputmode="numeric" autocomplete="cc-csc"></div>`;

/** Behaves like the provider's form, without a network: it talks to the stand-in of the local backend. */
export function localCardForm(host: HTMLElement, changed: (change: CardChange) => void): CardForm {
  const root = host.shadowRoot ?? host.attachShadow({ mode: 'open' });
  root.innerHTML = FORM;
  const [number, expiry, cvc] = Array.from(root.querySelectorAll('input'));

  const typed = (): TypedCard => {
    const [month, year = ''] = expiry.value.split('/');
    return { number: number.value, month, year, cvc: cvc.value };
  };
  const tell = () => {
    const problems = cardProblems(typed(), new Date());
    changed({ complete: !problems.length, error: problems.find(({ unfinished }) => !unfinished)?.message ?? null });
  };
  /** Changing the text in the middle would move the cursor away. */
  const shape = (field: HTMLInputElement, text: string) => {
    if (field.selectionStart === field.value.length && field.value !== text) field.value = text;
  };
  root.addEventListener('input', (event) => {
    const erasing = (event as InputEvent).inputType?.startsWith('delete');
    const lengths = cardLengths(digits(number.value));
    if (event.target === number)
      shape(
        number,
        (
          digits(number.value)
            .slice(0, lengths.number)
            .match(/.{1,4}/g) ?? []
        ).join(' '),
      );
    if (event.target === cvc) shape(cvc, digits(cvc.value).slice(0, lengths.cvc));
    if (event.target === expiry && !erasing) shape(expiry, expiryText(digits(expiry.value)));
    tell();
  });
  root.addEventListener('keydown', (event) => {
    if ((event as KeyboardEvent).key === 'Enter') host.closest('form')?.requestSubmit();
  });
  return {
    async createSource() {
      try {
        const [problem] = cardProblems(typed(), new Date());
        return problem ? { error: problem } : { source: await sourceOf(typed(), 'source') };
      } catch (error) {
        return { error: error as Error };
      }
    },
    clear() {
      for (const field of [number, expiry, cvc]) field.value = '';
      tell();
    },
  };
}

/** "4" can only be April. A year in four digits is cut to its last two once it is complete. */
function expiryText(typed: string): string {
  const all = /^[2-9]/.test(typed) ? `0${typed}` : typed;
  return all.length < 2 ? all : `${all.slice(0, 2)} / ${all.length < 6 ? all.slice(2) : all.slice(4, 6)}`;
}

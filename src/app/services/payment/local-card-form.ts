import { cardLengths, cardProblems, digits, type TypedCard } from '../../../rules/card';
import type { CardChange, CardForm } from './card-form';
import { sourceOf } from './local-cards';

/** The fields stand in a root of their own, as far from the page's code and styles as the provider's form is. */
const FORM = `
<style>
  :host { display: grid; grid-template-columns: 1fr 1fr; gap: 12px }
  label { display: grid; gap: 4px; font-size: 13px } label:first-of-type { grid-column: 1 / -1 }
  input { box-sizing: border-box; width: 100%; height: 48px; padding: 0 12px; border: 1px solid color-mix(in srgb, currentcolor 45%, transparent); border-radius: 8px; background: none; color: inherit; font: inherit; font-size: 18px; letter-spacing: .02em }
  input:focus { outline: 2px solid currentcolor; outline-offset: -1px }
  input::placeholder { color: inherit; opacity: .7 }
</style>
<label>Card number<input name="number" placeholder="1234 1234 1234 1234" inputmode="numeric" autocomplete="cc-number"></label>
<label>Expiry date<input name="expiry" placeholder="MM / YY" inputmode="numeric" autocomplete="cc-exp"></label>
<label>Security code<input name="cvc" placeholder="CVC" inputmode="numeric" autocomplete="cc-csc"></label>`;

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

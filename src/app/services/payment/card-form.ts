import { environment } from '../../../environments/environment';
import { localCardForm } from './local-card-form';
import type { SourceCreation } from './payment.service';

export interface CardChange {
  complete: boolean;
  error: string | null;
}

/** A form for one card inside a page. What is typed goes to the card provider alone; the app gets a source in its place. */
export interface CardForm {
  createSource(): Promise<SourceCreation>;
  clear(): void;
}

/** The local backend plays the provider, also once staff have stored keys of the real one. */
export const openCardForm = async (key: string, host: HTMLElement, changed: (change: CardChange) => void): Promise<CardForm> =>
  environment.localBackend ? localCardForm(host, changed) : providerCardForm(key, host, changed);

/** The part of the provider's browser client that is used. */
interface ProviderClient {
  elements(): {
    create(
      kind: 'card',
      options: object,
    ): {
      mount(host: HTMLElement): void;
      on(event: 'change', listener: (change: { complete: boolean; error?: { message: string } }) => void): void;
      clear(): void;
    };
  };
  createSource(element: object): Promise<SourceCreation>;
}
type Provider = (key: string) => ProviderClient;

const SCRIPT = 'https://js.stripe.com/v3/';
const TEXT = {
  fontFamily: 'K2D, Quicksand, Open Sans, Segoe UI, sans-serif',
  fontSize: '18px',
  fontWeight: 300,
  fontSmoothing: 'antialiased',
};

/** The form stands on a card, whose colours are the theme's. */
function textStyle(host: HTMLElement) {
  const { color } = getComputedStyle(host); // "rgb(36, 38, 43)"
  const placeholder = { color: color.replace('rgb(', 'rgba(').replace(')', ', 0.7)') };
  return {
    base: { ...TEXT, color, '::placeholder': placeholder, ':focus': { color } },
    invalid: { color }, // what is wrong stands below; no red can be read on every theme's cards
  };
}

/** The provider hosts this form inside the page. Its script is fetched with the first wallet that needs it. */
async function providerCardForm(key: string, host: HTMLElement, changed: (change: CardChange) => void): Promise<CardForm> {
  const client = (await provider())(key);
  const classes = { base: 'framed', focus: 'focus', empty: 'empty', invalid: 'invalid' };
  const element = client.elements().create('card', { style: textStyle(host), classes });
  element.mount(host);
  element.on('change', ({ complete, error }) => changed({ complete, error: error?.message ?? null }));
  return { createSource: () => client.createSource(element), clear: () => element.clear() };
}

function provider(): Promise<Provider> {
  const loaded = () => (globalThis as { Stripe?: Provider }).Stripe;
  return new Promise((resolve, reject) => {
    const known = loaded();
    if (known) return resolve(known);
    const script = Object.assign(document.createElement('script'), { src: SCRIPT });
    script.onload = () => resolve(loaded() as Provider);
    script.onerror = () => {
      script.remove();
      reject(new Error('The card form could not be loaded. Please check your connection.'));
    };
    document.head.append(script);
  });
}

import { registerPlugin } from '@capacitor/core';

import { sourceOf } from './local-cards';

/** A card as the app's own form on phones takes it. */
export interface CardDetails {
  number: string;
  expMonth: string;
  expYear: string;
  cvc: string;
}

/** The provider's native card client. It turns card details into a token on the device; a browser has the stand-in instead. */
interface CardTokens {
  setPublishableKey(options: { key: string }): Promise<void>;
  createCardToken(card: CardDetails): Promise<{ id: string }>;
}

export const cardTokens = registerPlugin<CardTokens>('CardTokens', {
  web: () => ({
    setPublishableKey: async () => {},
    createCardToken: ({ number, expMonth, expYear, cvc }: CardDetails) => sourceOf({ number, month: expMonth, year: expYear, cvc }, 'card'),
  }),
});

/** What the thank-you page says, by what was done. */
export const THANKS = {
  product: 'Thankyou for your order. You will recieve notifications as your is processed via push notifications.',
  bookable: 'Thankyou for your booking. You will recieve reminders via push notifications. ',
  form: 'Thankyou for your submission.',
  subscribable:
    'Thankyou for your subscription. Payments will commence immediately. You can now access all the benefits of your subscription.',
} as const;

export type ThanksMode = keyof typeof THANKS;

export const thanksMessage = (mode: string | null): string | null =>
  mode !== null && Object.hasOwn(THANKS, mode) ? THANKS[mode as ThanksMode] : null;

/** The address of the thank-you page. */
export function thanksLink(mode: ThanksMode, id?: string | null, status?: string | null): string {
  return `/thanks?${new URLSearchParams({ mode, ...(id && { id }), ...(status && { status }) })}`;
}

/**
 * Where a purchase, booking, submission or subscription ends: on the record's own follow-up route or on the thank-you page. Null when the
 * customer stays where he is, which products and forms can ask for with "none".
 */
export function followUp(own: string | null | undefined, mode: ThanksMode, id?: string | null, status?: string | null): string | null {
  if (own === 'none' && (mode === 'product' || mode === 'form')) return null;
  return own || thanksLink(mode, id, status);
}

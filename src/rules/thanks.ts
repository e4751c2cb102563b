/** What the thank-you page says, by what was done. */
const THANKS = {
  product: 'Thankyou for your order. You will recieve notifications as your is processed via push notifications.',
  bookable: 'Thankyou for your booking. You will recieve reminders via push notifications. ',
  form: 'Thankyou for your submission.',
  subscribable:
    'Thankyou for your subscription. Payments will commence immediately. You can now access all the benefits of your subscription.',
} as const;

export const thanksMessage = (mode: string | null): string | null =>
  mode !== null && Object.hasOwn(THANKS, mode) ? THANKS[mode as keyof typeof THANKS] : null;

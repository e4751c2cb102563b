/** The areas that the business says it uses. No screen is hidden by them, and one that is absent is off. */
export const FEATURES = [
  'store',
  'bookings',
  'content',
  'subscriptions',
  'rewards',
  'sequences',
  'feedback',
  'support',
  'notes',
  'forms',
  'pages',
] as const;

export type FeatureSwitches = { [Feature in (typeof FEATURES)[number]]?: boolean };

export const FEATURES_PATH = 'features/features';

import type { Proration } from './cloud-routes';
import { type Audience, blankAudience, type RecordKind } from './kind';
import type { MarkdownItem } from './markdown-item';
import type { PlanInterval } from './payment';
import type { Stored } from './stored';

/** How often a price is paid, as staff choose it. */
export const BILLING_INTERVALS: { value: PlanInterval; label: string }[] = [
  { value: 'month', label: 'monthly' },
  { value: 'week', label: 'weekly' },
  { value: 'day', label: 'daily' },
  { value: 'year', label: 'yearly' },
];

/** One of several prices of a subscribable. The card provider bills it under `stripePlanId`, which also identifies it everywhere else. */
export interface SubscribablePlan {
  name: string | null;
  description: string | null;
  /** This and the price stay as the provider was told them. */
  interval: PlanInterval | null;
  price: number;
  /** No screen uses these four. */
  trial: null;
  addToGroup: string[];
  rewardProgram: string | null;
  rewardProgramNumber: number | null;
  /** No longer offered; whoever has it keeps it. */
  archived: boolean;
  /** Customers may move to it by themselves. */
  allowUserChange: boolean;
  taxIncluded: boolean;
  requiredGroups: string[];
  restrictedGroups: string[];
  /** How the provider settles a move to this plan within a period. */
  prorationBehaviour: Proration;
  stripePlanId: string | null;
}

export const newPlan = (plan: Partial<SubscribablePlan> = {}): SubscribablePlan => ({
  name: null,
  description: null,
  interval: null,
  price: 0,
  trial: null,
  addToGroup: [],
  rewardProgram: null,
  rewardProgramNumber: null,
  archived: false,
  allowUserChange: true,
  taxIncluded: true,
  requiredGroups: [],
  restrictedGroups: [],
  prorationBehaviour: 'none',
  stripePlanId: null,
  ...plan,
});

/** What customers can subscribe to. Its subscribers are members of the group that has its id. */
export interface Subscribable extends Stored, Omit<Audience, 'availableAt'> {
  index: number;
  title: string | null;
  description: string | null;
  /** The simple price, in the currency of the location. Like its interval it stays as the provider was told it. */
  amount: number;
  interval: PlanInterval;
  image: string | null;
  icon: string | null;
  stripeProductId: string;
  /** The provider's plan of the simple price. */
  stripePlanId: string;
  archived: boolean;
  type: 'physical';
  /** A user group that subscribers join as well. */
  addToGroup: string | null;
  gst: 'inclusive' | 'notApplicable';
  showUnsubscribe: boolean;
  subscriptionRequresDelivery: boolean;
  markdownPitch: null;
  /** Only older records name programmes here. */
  rewardPrograms: string[];
  rewardStamps: number;
  subscriptionPaymentTitle: string | null;
  subscriptionPaymentMessage: string | null;
  detailMarkdown: MarkdownItem[];
  groupId: string | null;
  /** The only location that offers it. */
  availableAt: string | null;
  /** In place of the simple price; an empty list offers nothing. */
  plans: SubscribablePlan[] | null;
  /** Where a new subscriber is led; the thank-you page without one. */
  linkOnSubscribe: string | null;
  /** What the button says in place of "Subscribe". */
  cta: string | null;
}

export const SUBSCRIBABLE: RecordKind<Subscribable> = {
  path: 'subscribables/subscribables/subscribables',
  noun: 'subscribable',
  title: 'title',
  list: 'subscribables/manager',
  editor: 'subscribables/manager',
  help: 'subscribables',
  asset: 'subscribable',
  blank: () => ({
    id: null,
    index: 0,
    title: null,
    description: null,
    amount: 0,
    interval: 'month',
    image: null,
    icon: null,
    stripeProductId: '',
    stripePlanId: '',
    archived: false,
    type: 'physical',
    addToGroup: null,
    gst: 'inclusive',
    showUnsubscribe: false,
    subscriptionRequresDelivery: false,
    markdownPitch: null,
    rewardPrograms: [],
    rewardStamps: 0,
    subscriptionPaymentTitle: null,
    subscriptionPaymentMessage: null,
    detailMarkdown: [],
    groupId: null,
    ...blankAudience(),
    availableAt: null,
    plans: null,
    linkOnSubscribe: null,
    cta: null,
  }),
};

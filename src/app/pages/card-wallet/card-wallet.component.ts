import { Component, input } from '@angular/core';

import { cardFacts } from '../../../records/payment';
import { hasPage } from '../../services/has-page';
import type { CardWallet } from './card-wallet';

interface Reason {
  heading: string;
  text: string;
  /** What the customer still owes; the reason counts only then. */
  owed: 'unresolvedBookings' | 'unresolvedOrders' | 'activeSubscriptions' | null;
  route: string;
}

/** Why the last card has to stay, and where that is settled. */
const REASONS: readonly Reason[] = [
  {
    heading: 'Disabled',
    text: 'You must maintain at least 1 card on your account while you have commitements.',
    owed: null,
    route: 'support',
  },
  { heading: 'Bookings', text: 'You have upcoming or past unpaid bookings.', owed: 'unresolvedBookings', route: 'bookings' },
  { heading: 'Orders', text: 'You have upcoming or past unpaid orders.', owed: 'unresolvedOrders', route: 'purchases' },
  { heading: 'Subscriptions', text: 'You have active subscriptions.', owed: 'activeSubscriptions', route: 'subscriptions' },
];

/** What both wallets show around their form: the frame, the saved cards, and why the last one has to stay. */
@Component({
  selector: 'app-card-wallet',
  standalone: false,
  templateUrl: './card-wallet.component.html',
})
export class CardWalletComponent {
  readonly wallet = input.required<CardWallet>();
  readonly facts = cardFacts;
  readonly reasons = REASONS.map((reason) => ({ ...reason, leads: hasPage(reason.route) }));
}

import { Component, input } from '@angular/core';

import { cardFacts } from '../../../records/payment';
import type { CardWallet } from './card-wallet';

/** What both wallets show around their form: the frame, the saved cards, and why the last one has to stay. */
@Component({
  selector: 'app-card-wallet',
  standalone: false,
  templateUrl: './card-wallet.component.html',
})
export class CardWalletComponent {
  readonly wallet = input.required<CardWallet>();
  readonly facts = cardFacts;
}

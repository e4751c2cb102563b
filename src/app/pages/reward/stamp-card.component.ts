import { Component, computed, effect, input, linkedSignal } from '@angular/core';

import type { RewardProgram } from '../../../records/reward-program';
import { stampCard } from '../../../rules/rewards';
import { vibrate } from '../../services/device/vibrate';

/** Scraps that fly when a card is full: how far they turn and fly. */
const SCRAPS = Array.from({ length: 18 }, (_, place) => ({
  turn: `${place * 20 + (place % 3) * 7}deg`,
  far: `${90 + (place % 4) * 28}px`,
}));

/** The card that a customer fills stamp by stamp. A stamp that arrives while he looks on lands before his eyes. */
@Component({
  selector: 'app-stamp-card',
  standalone: false,
  templateUrl: './stamp-card.component.html',
  styleUrl: './stamp-card.component.scss',
})
export class StampCardComponent {
  readonly program = input.required<RewardProgram>();
  readonly units = input.required<number>();
  readonly card = computed(() => stampCard(this.program(), this.units()));
  readonly places = computed(() => Array.from({ length: this.card()?.places ?? 0 }, (_, place) => place + 1));
  readonly columns = computed(() => Math.ceil(this.places().length / Math.ceil(this.places().length / 5)));
  /** How many stamps the last change has brought; those that were there before do not land again. */
  readonly fresh = linkedSignal<number, number>({
    source: this.units,
    computation: (units, before) => (before ? Math.max(units - before.source, 0) : 0),
  });
  readonly scraps = SCRAPS;

  constructor() {
    effect(() => this.card() && this.fresh() && vibrate(60));
  }
}

import { Directive, inject, input, OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { customerOrdersPath, type Order } from '../../../records/order';
import { type CardSource, PUBLISHABLE_KEY, type PublishableKey } from '../../../records/payment';
import type { Query, Stored } from '../../../records/stored';
import { userPath } from '../../../records/user';
import { addDays } from '../../../rules/time';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';
import { PaymentService } from '../../services/payment/payment.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Unpaid orders and bookings hold the last card for so long. */
const DAYS = 30;

/**
 * The saved cards of a customer, and the way to a new one. Phones and browsers differ only in how a card is typed. The provider keeps the
 * cards; the app and its database never see their numbers.
 */
@Directive()
export abstract class CardWallet implements OnInit {
  protected readonly payment = inject(PaymentService);
  protected readonly auth = inject(AuthService);
  protected readonly ui = inject(UiFeedbackService);
  private readonly database = inject(Database);
  private readonly analytics = inject(AnalyticsService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  /** Begins with the saved cards instead of the form. */
  readonly manage = input(false);
  readonly result = modalResult();

  cardmanage: 'add' | 'delete' = 'add';
  customerSources: CardSource[] = [];
  loadinginit = true;
  unresolvedOrders: Stored[] = [];
  unresolvedBookings: Stored[] = [];
  activeSubscriptions: Stored[] = [];
  showDisabledDeleteExplanation = false;
  /** Why no card can be added. */
  problem: string | null = null;
  /** A card can be attached once this is done. */
  private opened = Promise.resolve();
  private readonly once = oneAtATime();

  /** Makes the way to type a card ready. */
  protected abstract prepare(key: string): Promise<void>;

  ngOnInit(): void {
    this.cardmanage = this.manage() ? 'delete' : 'add';
    void this.checkOutstandingCharges();
    this.opened = this.open();
    this.opened
      .catch((error: unknown) => {
        console.error(error);
        this.problem = reasonOf(error);
      })
      .finally(() => void this.loadCustomerSources());
  }

  private async open(): Promise<void> {
    const key = (await this.database.read<PublishableKey>(PUBLISHABLE_KEY))?.publishableKey;
    if (!key) throw new Error('Card payments are not set up yet.');
    await this.prepare(key);
    if (this.auth.userObject?.stripeCustomerId === null) await this.payment.createCustomer();
  }

  async loadCustomerSources(): Promise<void> {
    this.customerSources = await this.payment.getCustomer().then(
      ({ sources }) => sources.data,
      () => [],
    );
    this.loadinginit = false;
  }

  /** Whoever opened the wallet charges the new card at once, so it is known before the wallet closes. */
  protected async add(attach: () => PromiseLike<unknown>): Promise<void> {
    const added = async () => {
      await this.opened;
      await attach();
      this.analytics.sendEvent('add_payment_info', null);
      await this.auth.checkLatestCards();
    };
    await this.once(async () => {
      try {
        await this.ui.busy(added());
        await this.result.close();
      } catch (error) {
        console.error(error);
        await this.failedToAdd(error);
      }
    });
  }

  async failedToAdd(error: unknown): Promise<void> {
    const reason = error ? reasonOf(error) : '';
    await this.ui.presentAlert('Card Not Added', null, reason || 'An unknown error occurred. Please try again.');
  }

  async detachCard(source: CardSource): Promise<void> {
    if (!(await this.ui.confirmDelete('card'))) return;
    this.customerSources = [];
    this.loadinginit = true;
    await this.ui.report(this.payment.detachSource(source));
    await this.loadCustomerSources();
    void this.auth.checkLatestCards();
  }

  /** What the customer still owes keeps his last card. */
  get disabledDelete(): boolean {
    return [this.unresolvedOrders, this.unresolvedBookings, this.activeSubscriptions].some((owed) => owed.length > 0);
  }

  get keepsLastCard(): boolean {
    return this.disabledDelete && this.customerSources.length === 1;
  }

  async checkOutstandingCharges(): Promise<void> {
    const { uid } = this.auth;
    if (!uid) return;
    const read = <T extends Stored>(path: string, where: Query['where']) => this.database.readList<T>(path, { where }).catch((): T[] => []);
    const since = addDays(new Date(), -DAYS);
    await Promise.all([
      read<Order>(customerOrdersPath(uid), [['paid', '==', false]]).then((orders) => {
        this.unresolvedOrders = orders.filter(({ time }) => time > since);
      }),
      read<Stored & { startTime: Date | null }>(`${userPath(uid)}/bookings`, [
        ['paid', '==', false],
        ['status', '==', 'confirmed'],
      ]).then((bookings) => {
        this.unresolvedBookings = bookings.filter(({ startTime }) => startTime !== null && startTime > since);
      }),
      read(`${userPath(uid)}/subscriptions`, [['status', '==', 'active']]).then((subscriptions) => {
        this.activeSubscriptions = subscriptions;
      }),
    ]);
  }

  /** Whatever lies under the wallet closes as well. */
  async to(route: string): Promise<void> {
    this.overlays.closeAll();
    await this.nav.navigateForward(`/${route}`);
  }
}

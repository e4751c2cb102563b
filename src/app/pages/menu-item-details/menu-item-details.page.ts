import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { combineLatest } from 'rxjs';

import { completed } from '../../../records/kind';
import type { CartProduct } from '../../../records/order';
import { PRODUCT, type Product } from '../../../records/product';
import type { ProductOption } from '../../../records/product-option';
import {
  type Choice,
  chosenOptions,
  isChosen,
  keptChoice,
  missingCategories,
  optionCategories,
  type OptionCategory,
  optionsOf,
} from '../../../rules/options';
import { orderedCopy, percentageOff, priceOf } from '../../../rules/price';
import { productSlides, purchaseLabel } from '../../../rules/product-page';
import { type StockState, stockState, stockTag } from '../../../rules/stock';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { Database } from '../../services/database/database.service';
import { AppStore, type StoreProduct } from '../../services/device/app-store.service';
import { LocationService } from '../../services/location/location.service';
import { InstantOrderService } from '../../services/order/instant-order.service';
import { OrderService } from '../../services/order/order.service';
import { ProductOptionsService } from '../../services/productOptions/productOptions.service';

/** One product: what it is, what it costs as the customer wants it, and whether there is any left. */
@Component({
  standalone: false,
  templateUrl: './menu-item-details.page.html',
  styleUrls: ['./menu-item-details.page.scss', './product-card.scss'],
})
export class MenuItemDetailsPage {
  readonly order = inject(OrderService);
  private readonly instantOrder = inject(InstantOrderService);
  private readonly auth = inject(AuthService);
  private readonly locations = inject(LocationService);
  private readonly links = inject(LinksService);
  private readonly menus = inject(MenuController);
  private readonly store = inject(AppStore);
  private readonly route = inject(ActivatedRoute);
  private readonly pid: string = this.route.snapshot.params['pid'];

  menuItem: Product | null = null;
  loading = true;
  /** False while the page waits under another one. */
  shown = false;
  quantity = 1;
  categories: OptionCategory[] = [];
  choice: Choice = [];
  readonly unfolded = new Set<string>();
  private options: ProductOption[] = [];
  /** Asks for the card of the app store, for pictures of it: "owned", or any other text. */
  private screenshot: string | null = null;

  readonly stockTag = stockTag;
  readonly percentageOff = percentageOff;

  constructor() {
    const product = inject(Database).live<Product>(`${PRODUCT.path}/${this.pid}`);
    const library = inject(ProductOptionsService).changed;
    whileShown(() => {
      this.shown = true;
      const reads = combineLatest([product, library]).subscribe(([found, all]) => this.receive(found, all));
      reads.add(this.route.queryParamMap.subscribe((given) => (this.screenshot = given.get('appstoreScreenshot') || this.screenshot)));
      reads.add(() => (this.shown = false));
      return reads;
    });
  }

  /** What the customer has chosen stays, as far as the product still offers it. */
  private receive(product: Product | null, library: ProductOption[]): void {
    this.menuItem = product && completed(PRODUCT.blank(), product);
    const options = optionsOf(this.menuItem?.options ?? [], library);
    this.choice = keptChoice(options, this.options, this.choice);
    this.options = options;
    this.categories = optionCategories(options);
    this.loading = false;
  }

  /** Stock and currency are those of the location that serves the customer. A user who never had one sees neither. */
  private get location(): string | null {
    return this.auth.userObject ? this.auth.chosenLocation : this.auth.getCurrentActiveLocationLid();
  }

  get currency(): string {
    return this.locations.returnLocationObjectFromId(this.location)?.currency ?? '';
  }

  slides = productSlides;

  // ---- Options and quantity ----

  chosen({ options }: OptionCategory): ProductOption[] {
    return options.filter((option) => isChosen(this.choice, option));
  }

  choose(product: Product, category: OptionCategory, choice: Choice): void {
    this.choice = choice;
    if (product.disallowMultiInCategorySelect && this.chosen(category).length) this.unfolded.delete(category.name);
  }

  toggle({ name }: OptionCategory): void {
    if (!this.unfolded.delete(name)) this.unfolded.add(name);
  }

  adjustQuantity(change: 1 | -1): void {
    this.quantity = Math.max(this.quantity + change, 1);
  }

  price(product: Product): number {
    return priceOf(product, chosenOptions(this.options, this.choice), this.quantity);
  }

  // ---- Purchase ----

  storeId(product: Product): string | null {
    return this.store.idOf(product);
  }

  storeSample({ title, description, price }: Product): StoreProduct | null {
    const owned = this.screenshot === 'owned';
    return this.screenshot ? { title, description, price: `$${price}`, currency: 'aud', consumable: false, owned } : null;
  }

  stock({ inventoryTrackers }: Product): StockState {
    return stockState(inventoryTrackers, this.location, this.choice, this.quantity);
  }

  isUnavailable({ currentlyUnavailable }: Product): boolean {
    return currentlyUnavailable.includes(this.auth.getCurrentActiveLocationLid() ?? '');
  }

  lacksChoice(product: Product): boolean {
    return missingCategories(this.options, this.choice, product).length > 0;
  }

  label(product: Product): string {
    return this.isUnavailable(product) ? 'Currently Unavailable' : purchaseLabel(product, this.quantity);
  }

  async purchase(product: Product): Promise<void> {
    const ordered = orderedCopy(product, chosenOptions(this.options, this.choice));
    if (product.instantPurchase) await this.instantOrder.offer(ordered, this.quantity);
    else await this.addToCart(ordered);
  }

  private async addToCart(ordered: CartProduct): Promise<void> {
    void this.order.addToOrder(ordered, this.quantity);
    this.unfolded.clear();
    this.choice = [];
    this.quantity = 1;
    if (ordered.onAddToCartRoute) void this.links.follow(ordered.onAddToCartRoute);
    else if (await (await this.menus.get('end'))?.isActive()) await this.menus.toggle('end'); // beside the page it would only take the focus
  }
}

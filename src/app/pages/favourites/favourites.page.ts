import { Component, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { of, switchMap } from 'rxjs';

import { environment } from '../../../environments/environment';
import { Favourite, favouritesPath } from '../../../records/favourite';
import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_OPTION, type ProductOption } from '../../../records/product-option';
import { favouriteProducts } from '../../../rules/favourite';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { OrderService } from '../../services/order/order.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Orders that the customer repeats. */
@Component({ standalone: false, templateUrl: './favourites.page.html' })
export class FavouritesPage {
  readonly theme = inject(ThemeService);
  readonly menus = inject(MenuController);
  readonly appName = environment.appName;
  private readonly database = inject(Database);
  private readonly order = inject(OrderService);
  private readonly ui = inject(UiFeedbackService);
  private uid = '';
  /** Null until the first answer. */
  favourites: Favourite[] | null = null;

  constructor() {
    const { account } = inject(SignInService);
    whileShown(() =>
      account
        .pipe(
          switchMap((account) => {
            this.uid = account?.uid ?? '';
            return account ? this.database.liveList<Favourite>(favouritesPath(account.uid)) : of(null);
          }),
        )
        .subscribe((favourites) => (this.favourites = favourites)),
    );
  }

  get narrow(): boolean {
    return innerWidth < 768;
  }

  async addFavourite(favourite: Favourite): Promise<void> {
    const act = await this.ui.ask('Favourites', 'Select Favourite Action.', ['Cancel', 'Delete Favourite', 'Add To Order']);
    if (act === 'Delete Favourite') await this.deleteFavourite(favourite.id ?? '');
    if (act === 'Add To Order') await this.addFavouriteOrder(favourite);
  }

  async deleteFavourite(id: string): Promise<void> {
    const deleting = this.database.remove(`${favouritesPath(this.uid)}/${id}`);
    await this.ui.report(deleting, 'Favourite deleted', 'An error occurred. Please try again.');
  }

  /** Its lines only name products: those that the store still has go into the cart, each with its options. */
  async addFavouriteOrder(favourite: Favourite): Promise<void> {
    const work = async () => {
      const [products, options] = await Promise.all([
        this.database.readList<Product>(PRODUCT.path),
        this.database.readList<ProductOption>(PRODUCT_OPTION.path),
      ]);
      const found = favouriteProducts(favourite, products, options);
      for (const product of found) await this.order.addToOrder(product);
      return found.length;
    };
    const added = work();
    if (await this.ui.report(added))
      await this.ui.presentToast((await added) ? 'Added to your order.' : 'None of these products could be found.', 2000);
  }
}

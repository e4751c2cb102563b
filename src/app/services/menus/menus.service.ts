import { inject, Injectable } from '@angular/core';

import { PRODUCT_COLLECTION, type ProductCollection } from '../../../records/product-collection';
import { byIndex } from '../../../rules/by-index';
import { isOpenNow } from '../../../rules/collections';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { LocationService } from '../location/location.service';

/** Every product collection, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class MenusService {
  allMenus: ProductCollection[] = [];
  loading = true;
  /** Those whose daily window was open when the collections last changed. */
  menus: ProductCollection[] = [];

  constructor() {
    const auth = inject(AuthService);
    const locations = inject(LocationService);
    inject(Database)
      .liveList<ProductCollection>(PRODUCT_COLLECTION.path)
      .subscribe((collections) => {
        const zone = locations.returnTimeZone(auth.getCurrentActiveLocationLid());
        this.allMenus = byIndex(collections);
        this.menus = this.allMenus.filter((collection) => isOpenNow(collection, new Date(), zone));
        this.loading = false;
      });
  }
}

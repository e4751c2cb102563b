import { Component, inject } from '@angular/core';

import type { MarkdownItem } from '../../../records/markdown-item';
import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';

/** Staff add, change and delete a product. Its stock is kept on the inventory page, its position in the list. */
@Component({ standalone: false, templateUrl: './menu-item-crud.page.html' })
export class MenuItemCrudPage {
  readonly auth = inject(AuthService);
  readonly groups = inject(GroupsService);
  readonly places = inject(LocationService);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);

  readonly storeKinds = [
    { value: 'consumable' as const, label: 'Consumable' },
    { value: 'non_consumable' as const, label: 'Non_consumable' },
  ];

  /** The open section stays when its last slide goes. */
  showMarkdown = false;
  readonly collections = containers(PRODUCT_COLLECTION);
  readonly buyers = joinedGroup('who purchase a particular product or products.');

  readonly editor = recordEditor(PRODUCT, {
    canAdd: ({ title }) => !!title?.trim(),
    prepare: (product) => this.prepare(product),
    after: async (product, id, act) => {
      await this.collections.offerLink(product, { type: 'Products', id, name: product.title, container: product.collection });
      if (act === 'add') await this.buyers.configure();
    },
  });

  readonly details = entryList<MarkdownItem>(
    () => this.editor.record.detailMarkdown,
    async (slide) => {
      const data = await this.pickers.editText(slide);
      return data ? { role: 'edit', data } : undefined;
    },
  );

  private async prepare(product: Product): Promise<void> {
    product.collection = await this.collections.store(product.collection);
    product.collectionName = this.collections.list.find(({ id }) => id === product.collection)?.name ?? product.collectionName;
    product.addToGroup = [await this.buyers.store(product.addToGroup, product.title)].flat();
    product.title = (product.title ?? '').trim().toLowerCase();
    product.price = product.basePrice;
  }

  async launchMediaSelector(product: Product): Promise<void> {
    const picture = await this.pickers.media('image');
    if (picture) product.imageUrls.push(picture);
  }

  manageOptions(product: Product): Promise<void> {
    return this.assignOptions(product, 'select');
  }

  reorderOptions(product: Product): Promise<void> {
    return this.assignOptions(product, 'reorder');
  }

  private async assignOptions(product: Product, mode: 'select' | 'reorder'): Promise<void> {
    const load = () => import('../menu-item-options-assign/menu-item-options-assign.page').then((file) => file.MenuItemOptionsAssignPage);
    const answer = await this.overlays.openModal(load, { options: product.options, mode });
    if (answer) product.options = answer.data;
  }

  async manageProductAdaptiveShipping(product: Product): Promise<void> {
    const load = () =>
      import('../menu-item-crud-adaptive-shipping/menu-item-crud-adaptive-shipping.page').then(
        (file) => file.MenuItemCrudAdaptiveShippingPage,
      );
    const answer = await this.overlays.openModal(load, { product });
    if (answer) product.adaptiveShipping = answer.data;
  }
}

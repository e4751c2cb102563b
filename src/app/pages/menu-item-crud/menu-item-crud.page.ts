import { Component, inject } from '@angular/core';

import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { USER_GROUP } from '../../../records/user-group';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { MenusService } from '../../services/menus/menus.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff add, change and delete a product. Its stock is kept on the inventory page, its position in the list. */
@Component({ standalone: false, templateUrl: './menu-item-crud.page.html' })
export class MenuItemCrudPage {
  readonly auth = inject(AuthService);
  readonly groups = inject(GroupsService);
  readonly menus = inject(MenusService);
  readonly places = inject(LocationService);
  readonly rewards = inject(RewardProgramsService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);

  readonly taxes = [
    { value: 'inclusive' as const, label: 'Inclusive' },
    { value: 'notApplicable' as const, label: 'Not Applicable' },
  ];
  readonly storeKinds = [
    { value: 'consumable' as const, label: 'Consumable' },
    { value: 'non_consumable' as const, label: 'Non_consumable' },
  ];

  /** The open section stays when its last slide goes. */
  showMarkdown = false;
  newCollectionName = '';
  newUserGroupName = '';
  /** The group that was created for the buyers of this product. */
  private buyers: string | null = null;

  readonly editor = recordEditor(PRODUCT, {
    canAdd: ({ title }) => !!title?.trim(),
    prepare: (product) => this.prepare(product),
    after: async (product, id, act) => {
      const { menus, auth } = this;
      const container = auth.patchCollectionName(null, menus.allMenus, product.collection, 'name');
      await auth.addToMenu(
        id,
        'Products',
        product.title,
        product.collection,
        'Product Collection',
        container,
        product.icon,
        false,
        false,
        product,
      );
      if (act === 'add' && this.buyers) await auth.openUserGroupConfigurer(this.buyers);
    },
  });

  /** What was typed here is no programme for the next record. */
  ionViewWillLeave(): void {
    this.rewards.quickAddProgramNewName = this.rewards.quickAddProgramSelected = null;
  }

  /** What was created stays with the product when its own write is refused, so that a second try does not create it again. */
  private async prepare(product: Product): Promise<void> {
    if (this.newCollectionName) await this.ui.report(this.createCollection(product));
    if (this.newUserGroupName) await this.ui.report(this.createUserGroup(product));
    product.title = (product.title ?? '').trim().toLowerCase();
    product.price = product.basePrice;
  }

  async createCollection(product: Product): Promise<void> {
    product.collection = await this.database.add(PRODUCT_COLLECTION.path, { ...PRODUCT_COLLECTION.blank(), name: this.newCollectionName });
    this.newCollectionName = '';
  }

  async createUserGroup(product: Product): Promise<void> {
    this.buyers = await this.database.add(USER_GROUP.path, {
      ...USER_GROUP.blank(),
      name: this.newUserGroupName,
      description: `Group to manage users who purchase a particular product or products. (${product.title})`,
    });
    product.addToGroup = [this.buyers];
    this.newUserGroupName = '';
  }

  setCollection(product: Product, id: string | null): void {
    product.collection = id;
    product.collectionName = this.menus.allMenus.find((collection) => collection.id === id)?.name ?? null;
  }

  async launchMediaSelector({ imageUrls }: Product): Promise<void> {
    const picture = await this.pickers.media('image');
    if (picture) imageUrls.push(picture);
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

  /** Adds a slide, or changes the one at this position. */
  async editMarkdown({ detailMarkdown }: Product, position = detailMarkdown.length): Promise<void> {
    const slide = await this.pickers.editText(detailMarkdown[position]);
    if (slide) detailMarkdown[position] = slide;
  }
}

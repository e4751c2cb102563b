import { Component, computed, inject, input, linkedSignal } from '@angular/core';

import { blankLevel, blankTracker, type InventoryLevel, type InventoryTracker } from '../../../records/inventory';
import type { Product } from '../../../records/product';
import { sortedLevels } from '../../../rules/stock';
import { titleCase } from '../../components/pipes/capitals';
import { AuthService } from '../../services/auth/auth.service';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { LocationService } from '../../services/location/location.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ProductOptionsService } from '../../services/productOptions/productOptions.service';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** Edits a copy of one tracker; its count changes only through stock entries. */
@Component({
  standalone: false,
  templateUrl: './menu-item-crud-inventory-tracker.page.html',
  styleUrl: './menu-item-crud-inventory-tracker.page.scss',
})
export class MenuItemCrudInventoryTrackerPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  private readonly library = inject(ProductOptionsService);
  private readonly ids = inject(GenerateIdService);

  readonly product = input<Pick<Product, 'options' | 'inventoryTrackers'>>({ options: [], inventoryTrackers: [] });
  /** Null adds a tracker. */
  readonly index = input<number | null>(null);
  readonly result = modalResult<InventoryTracker, 'add' | 'edit' | 'delete'>();

  readonly crudmode = computed(() => (this.index() === null ? 'add' : 'edit'));
  readonly subjectInventoryTracker = linkedSignal(() => {
    const stored = this.product().inventoryTrackers[this.index() ?? -1];
    return stored ? structuredClone(stored) : blankTracker(this.ids.generatePushID(), this.auth.getCurrentActiveLocationLid());
  });
  readonly types = ['product', 'option'] as const;
  levelCrudMode: 'add' | null = null;
  newLevelMarker = blankLevel();

  get options(): Option<string>[] {
    return this.product().options.map((id) => ({ value: id, label: titleCase(this.library.returnOptionFromId(id)?.name) }));
  }

  addInventoryTracker(): void {
    void this.result.close('add', this.subjectInventoryTracker());
  }

  editInventoryTracker(): void {
    void this.result.close('edit', this.subjectInventoryTracker());
  }

  deleteInventoryTracker(): void {
    void this.result.close('delete', this.subjectInventoryTracker());
  }

  addLevelMarker(): void {
    this.setLevels([...(this.subjectInventoryTracker().inventoryLevels ?? []), this.newLevelMarker]);
    this.newLevelMarker = blankLevel();
    this.levelCrudMode = null;
  }

  deleteMarker(level: InventoryLevel): void {
    this.setLevels(this.subjectInventoryTracker().inventoryLevels.filter((other) => other !== level));
  }

  sortLevels(): void {
    this.setLevels(this.subjectInventoryTracker().inventoryLevels);
  }

  private setLevels(levels: InventoryLevel[]): void {
    this.subjectInventoryTracker().inventoryLevels = sortedLevels(levels);
  }
}

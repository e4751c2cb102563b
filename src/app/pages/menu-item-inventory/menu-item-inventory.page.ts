import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { type InventoryLog, inventoryPath, type InventoryTracker } from '../../../records/inventory';
import { completed } from '../../../records/kind';
import { PRODUCT, type Product } from '../../../records/product';
import type { Stored } from '../../../records/stored';
import { personName } from '../../../rules/person';
import { withEntry } from '../../../rules/stock';
import { entryList } from '../../components/entries/entry-list';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff keep the stock of one product: its trackers, and the log of what changed their counts. */
@Component({
  standalone: false,
  templateUrl: './menu-item-inventory.page.html',
  styles: 'ion-badge { min-width: 40px; }', // names stand in line
})
export class MenuItemInventoryPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  private readonly id = String(inject(ActivatedRoute).snapshot.params['id']);
  private readonly path = `${PRODUCT.path}/${this.id}`;

  readonly types = [
    { value: 'stock' as const, label: 'Stock' },
    { value: 'adjustment' as const, label: 'Adjustment' },
  ];
  /** Undefined until it has been read. */
  product: Product | null | undefined;
  /** The latest entries of all trackers together. */
  logs: (InventoryLog & Stored)[] = [];
  mode: 'trackers' | 'logs' | 'add' = 'trackers';
  focusLogsId: string | null = null;
  newInventoryLog = this.blankLog();

  constructor() {
    whileShown(() => {
      const reading = this.database
        .live<Product>(this.path)
        .subscribe((stored) => (this.product = stored && completed(PRODUCT.blank(), stored)));
      reading.add(
        this.database
          .liveList<InventoryLog & Stored>(inventoryPath(this.id), { orderBy: ['-date'], limit: 20 })
          .subscribe((logs) => (this.logs = logs)),
      );
      return reading;
    });
  }

  private blankLog(): InventoryLog {
    const { uid, userObject } = this.auth;
    return {
      type: 'stock',
      number: 0,
      trackerIds: [],
      date: new Date(),
      name: personName(userObject ?? {}),
      uid: uid ?? '',
    };
  }

  get focusedLogs(): (InventoryLog & Stored)[] {
    return this.logs.filter(({ trackerIds }) => trackerIds.includes(this.focusLogsId ?? ''));
  }

  addLog({ id }: InventoryTracker): void {
    this.newInventoryLog.trackerIds = [id];
    this.mode = 'add';
  }

  viewLogs({ id }: InventoryTracker): void {
    this.focusLogsId = id;
    this.mode = 'logs';
  }

  readonly modeBack = (): void => {
    this.newInventoryLog = this.blankLog();
    this.focusLogsId = null;
    this.mode = 'trackers';
  };

  async add(): Promise<void> {
    const entry = { ...this.newInventoryLog, date: new Date() };
    const [tracker] = entry.trackerIds;
    if (await this.once(() => this.change(tracker, (trackers) => withEntry(trackers, entry), entry))) this.modeBack();
  }

  /** Handed out as a copy: what is stored by then decides, and shows at once. */
  readonly trackers = entryList<InventoryTracker>(
    () => [...(this.product?.inventoryTrackers ?? [])],
    (tracker) => this.editTracker(tracker),
    ({ role, data }) => this.storeTracker(role, data),
  );

  private async editTracker(tracker?: InventoryTracker) {
    const { product } = this;
    const load = () =>
      import('../menu-item-crud-inventory-tracker/menu-item-crud-inventory-tracker.page').then(
        (file) => file.MenuItemCrudInventoryTrackerPage,
      );
    const index = tracker ? (product?.inventoryTrackers.findIndex(({ id }) => id === tracker.id) ?? null) : null;
    return product ? this.overlays.openModal(load, { product, index }) : undefined;
  }

  private storeTracker(role: string, tracker: InventoryTracker): Promise<boolean> {
    const others = (trackers: InventoryTracker[]) => trackers.filter(({ id }) => id !== tracker.id);
    if (role === 'add') return this.change(null, (trackers) => [...others(trackers), tracker]);
    if (role === 'delete') return this.change(null, others);
    return this.change(tracker.id, (trackers) => trackers.map((old) => (old.id === tracker.id ? { ...tracker, number: old.number } : old)));
  }

  /** Starts from the stored trackers, so that what others count at the same time is not lost. An entry is logged with the change it makes. */
  private change(
    known: string | null,
    edit: (trackers: InventoryTracker[]) => InventoryTracker[],
    entry: InventoryLog | null = null,
  ): Promise<boolean> {
    const log = `${inventoryPath(this.id)}/${this.database.newId()}`;
    const work = this.database.transaction(async (transaction) => {
      if (entry && (await transaction.read(log))) return; // the first try has got through, and only its answer was lost
      const trackers = (await transaction.read<Product>(this.path))?.inventoryTrackers ?? [];
      if (known !== null && !trackers.some(({ id }) => id === known)) throw new Error('Somebody has deleted this tracker.');
      transaction.update(this.path, { inventoryTrackers: edit(trackers) });
      if (entry) transaction.replace(log, entry);
    });
    return this.ui.report(this.ui.busy(work));
  }
}

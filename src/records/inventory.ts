/** A named band of a count; both limits belong to it, and an empty one counts as 0. */
export interface InventoryLevel {
  title: string | null;
  description: string | null;
  lowerLimit: number | null;
  upperLimit: number | null;
}

/** Counts the stock of a product, or of one combination of its options, at one location. Trackers live inside their product. */
export interface InventoryTracker {
  /** Stock entries name the tracker by it, so it never changes. */
  id: string;
  name: string;
  type: 'product' | 'option';
  /** Ids of the options that make up the combination; without meaning for a whole product. */
  options: string[];
  /** Changes only through stock entries. */
  number: number;
  location: string | null;
  allowNegative: boolean;
  displayInventoryLevel: boolean;
  /** In order of their lower limits. */
  inventoryLevels: InventoryLevel[];
}

/** One change of counts. Entries are never changed, and stay when their tracker goes. */
export interface InventoryLog {
  type: 'stock' | 'adjustment';
  /** Added to the count of every tracker that is named. */
  number: number;
  trackerIds: string[];
  date: Date;
  name: string;
  uid: string;
}

export const inventoryPath = (productId: string) => `products/${productId}/inventory`;

export const blankLevel = (): InventoryLevel => ({ title: null, description: null, lowerLimit: null, upperLimit: null });

export const blankTracker = (id: string, location: string | null): InventoryTracker => ({
  id,
  name: '',
  type: 'product',
  options: [],
  number: 0,
  location,
  allowNegative: false,
  displayInventoryLevel: false,
  inventoryLevels: [],
});

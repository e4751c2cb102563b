/** Entries that outlive the app on this device, where the browser allows it. Times among them come back as texts. */
export class DeviceMap<T> {
  private readonly entries: Map<string, T>;

  constructor(private readonly name: string) {
    this.entries = new Map(stored(name) as [string, T][]);
  }

  get(id: string): T | undefined {
    return this.entries.get(id);
  }

  all(): [id: string, entry: T][] {
    return [...this.entries];
  }

  set(id: string, entry: T): void {
    this.entries.set(id, entry);
    this.store((entries) => entries.set(id, entry));
  }

  delete(id: string): void {
    if (this.entries.delete(id)) this.store((entries) => entries.delete(id));
  }

  /** Other windows of the app have their own entries beside these, and may have deleted some. */
  private store(change: (entries: Map<string, T>) => unknown): void {
    const entries = new Map(stored(this.name) as [string, T][]);
    change(entries);
    try {
      if (entries.size) localStorage.setItem(this.name, JSON.stringify([...entries]));
      else localStorage.removeItem(this.name);
    } catch (error) {
      console.error(error); // the entries last as long as the app
    }
  }
}

function stored(name: string): unknown[] {
  try {
    const entries: unknown = JSON.parse(localStorage.getItem(name) ?? '[]');
    return Array.isArray(entries) ? entries : [];
  } catch {
    return [];
  }
}

import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, Observable, startWith, tap } from 'rxjs';

import { same } from '../../../rules/same';
import { seenRecords } from '../device/last-visit';
import { Database } from './database.service';

/**
 * What a first screen is made of, as this device saw it last: so the app starts at once, and without a connection too. What has changed since
 * follows. Only for records that everybody may read, because they outlive a sign-out.
 */
@Injectable({ providedIn: 'root' })
export class LastSeen {
  private readonly database = inject(Database);
  private readonly records = seenRecords();

  live<T extends object>(path: string): Observable<T | null> {
    const last = this.records.get(path) as T | undefined;
    return this.database.live<T>(path).pipe(
      tap((record) => (record ? this.records.set(path, record) : this.records.delete(path))),
      startWith(...(last ? [last] : [])),
      distinctUntilChanged<T | null>(same),
    );
  }
}

import { inject, Injectable } from '@angular/core';
import { type Observable, of, switchMap } from 'rxjs';

import type { CustomObject } from '../../../records/custom-object';
import type { FormDefinition } from '../../../records/form';
import type { Query } from '../../../records/stored';
import { objectPath, toObject } from '../../../rules/objects';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';

/** The records that are made by filling a form. Where they lie with the user, they follow who is signed in. */
@Injectable({ providedIn: 'root' })
export class ObjectsService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);

  /** Null while the form is not set up, or nobody is signed in to have such records. */
  list(form: FormDefinition, query: Query = {}): Observable<CustomObject[] | null> {
    return this.at(form, (path) => this.database.liveList<CustomObject>(path, query));
  }

  follow(form: FormDefinition, id: string): Observable<CustomObject | null> {
    return this.at(form, (path) => this.database.live<CustomObject>(`${path}/${id}`));
  }

  /** Stores the answers as a new record, or in place of one. The record does not hold its id, which may be a property of its own. */
  async save(form: FormDefinition, id: string | null): Promise<void> {
    if (!form.object_property) throw new Error('This form is not set up.');
    await this.database.replace(`${this.pathOf(form)}/${id ?? this.database.newId()}`, toObject(form));
  }

  async remove(form: FormDefinition, id: string): Promise<void> {
    await this.database.remove(`${this.pathOf(form)}/${id}`);
  }

  async saveOrder(form: FormDefinition, objects: readonly CustomObject[]): Promise<void> {
    await this.database.saveOrder(this.pathOf(form), objects);
  }

  private pathOf(form: FormDefinition): string {
    const path = objectPath(form, this.auth.uid);
    if (path) return path;
    throw new Error(form.object_type ? 'You must create an account or login to access this feature.' : 'This form is not set up.');
  }

  private at<T>(form: FormDefinition, read: (path: string) => Observable<T>): Observable<T | null> {
    return this.auth.account.pipe(
      switchMap((uid) => {
        const path = objectPath(form, uid);
        return path ? read(path) : of(null);
      }),
    );
  }
}

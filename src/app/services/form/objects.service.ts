import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs';

import type { CustomObject } from '../../../records/custom-object';
import type { FormDefinition } from '../../../records/form';
import type { Query } from '../../../records/stored';
import { objectPath, toObject } from '../../../rules/objects';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { MUST_SIGN_IN } from '../uiFeedback/uiFeedback.service';

/** The records that are made by filling a form. Where they lie with the user, they follow who is signed in. */
@Injectable({ providedIn: 'root' })
export class ObjectsService {
  private readonly database = inject(Database);
  /** Who is signed in, by the sign-in service: his record may still be on its way. */
  private readonly uid = inject(SignInService).account.pipe(
    map((account) => account?.uid ?? null),
    distinctUntilChanged(),
  );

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
    await this.database.replace(`${await this.pathOf(form)}/${id ?? this.database.newId()}`, toObject(form));
  }

  async remove(form: FormDefinition, id: string): Promise<void> {
    await this.database.remove(`${await this.pathOf(form)}/${id}`);
  }

  async saveOrder(form: FormDefinition, objects: readonly CustomObject[]): Promise<void> {
    await this.database.saveOrder(await this.pathOf(form), objects);
  }

  private async pathOf(form: FormDefinition): Promise<string> {
    const path = objectPath(form, await firstValueFrom(this.uid));
    if (path) return path;
    throw new Error(form.object_type ? MUST_SIGN_IN : 'This form is not set up.');
  }

  private at<T>(form: FormDefinition, read: (path: string) => Observable<T>): Observable<T | null> {
    return this.uid.pipe(
      switchMap((uid) => {
        const path = objectPath(form, uid);
        return path ? read(path) : of(null);
      }),
    );
  }
}

import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import type { FormItem } from '../../../records/form-item';
import type { CustomObject } from '../../../records/custom-object';
import { offerOptions, optionSource, toOption } from '../../../rules/answers';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';

/** Fills the choices of questions whose options lie in the database. */
@Injectable({ providedIn: 'root' })
export class FormOptionsService {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);

  /** `stored` are the questions as staff have written them, `items` those on screen. One that cannot be read ends it; the earlier ones are filled. */
  async fill(items: readonly FormItem[], stored: readonly FormItem[]): Promise<void> {
    const account = await firstValueFrom(this.signIn.account);
    for (const question of stored) {
      const source = optionSource(question, account?.uid ?? null);
      const item = source && items.find(({ id }) => id === question.id);
      if (!item) continue;
      const records = await this.database.readList<CustomObject>(source.path);
      offerOptions(
        item,
        question,
        records.map((record) => toOption(record[source.property])),
      );
    }
  }
}

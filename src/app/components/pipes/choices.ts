import { Pipe, PipeTransform } from '@angular/core';

import { titleCase } from './capitals';

export interface Choice<T> {
  value: T;
  label: string;
}

/** Records as options of a select: the id is chosen, the name is shown, with capitals or in small letters. */
@Pipe({ name: 'choices', standalone: false })
export class ChoicesPipe implements PipeTransform {
  transform(
    records: readonly { id: string | null }[] | null | undefined,
    field = 'name',
    letters: 'capitals' | 'small' = 'capitals',
  ): Choice<string>[] {
    return (records ?? []).flatMap((record) => {
      const name = String(Reflect.get(record, field) ?? record.id);
      return record.id === null ? [] : [{ value: record.id, label: letters === 'small' ? name.toLowerCase() : titleCase(name) }];
    });
  }
}

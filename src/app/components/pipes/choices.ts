import { Pipe, PipeTransform } from '@angular/core';

import { titleCase } from './capitals';

export interface Choice<T> {
  value: T;
  label: string;
}

/** Records as options of a select: the id is chosen, the name is shown. */
@Pipe({ name: 'choices', standalone: false })
export class ChoicesPipe implements PipeTransform {
  transform(records: readonly { id: string | null }[] | null | undefined, field = 'name'): Choice<string>[] {
    return (records ?? []).flatMap((record) =>
      record.id === null ? [] : [{ value: record.id, label: titleCase(String(Reflect.get(record, field) ?? record.id)) }],
    );
  }
}

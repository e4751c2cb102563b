import { Pipe, PipeTransform } from '@angular/core';

import type { Option } from '../../services/uiFeedback/uiFeedback.service';
import { titleCase } from './capitals';

/** Fixed words as options of a select, shown with capitals. */
export const words = <T extends string>(values: readonly T[]): Option<T>[] => values.map((value) => ({ value, label: titleCase(value) }));

const LETTERS = { capitals: titleCase, small: (name: string) => name.toLowerCase(), stored: (name: string) => name };

type Records = readonly { id: string | null }[] | null | undefined;

/**
 * Records as options of a select: the id is chosen, the name is shown, with capitals, in small letters or as it is stored. With a word for
 * none of them it stands last.
 */
@Pipe({ name: 'choices', standalone: false })
export class ChoicesPipe implements PipeTransform {
  transform(records: Records, field?: string, letters?: keyof typeof LETTERS): Option<string>[];
  transform(records: Records, field: string, letters: keyof typeof LETTERS, none: string): Option<string | null>[];
  transform(records: Records, field = 'name', letters: keyof typeof LETTERS = 'capitals', none?: string): Option<string | null>[] {
    const choices: Option<string | null>[] = (records ?? []).flatMap((record) => {
      const name = String(Reflect.get(record, field) ?? record.id);
      return record.id === null ? [] : [{ value: record.id, label: LETTERS[letters](name) }];
    });
    return none && choices.length ? [...choices, { value: null, label: none }] : choices;
  }
}

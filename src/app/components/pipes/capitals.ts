import { Pipe, PipeTransform } from '@angular/core';

/** Each word capitalised; the rest stays as it is stored. Names come from customers, who may have stored something that is no text. */
export const titleCase = (text: string | null | undefined): string =>
  typeof text === 'string'
    ? text.replace(/(^|[\s([{/"-])(\p{Ll})/gu, (_, before: string, letter: string) => before + letter.toUpperCase())
    : '';

@Pipe({ name: 'capitals', standalone: false })
export class CapitalsPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return titleCase(text);
  }
}

import { Pipe, PipeTransform } from '@angular/core';

import { brief } from '../../../rules/glance';

/** Each word capitalised; the rest stays as it is stored. Names come from customers, who may have stored something that is no text, or fills a screen. */
export const titleCase = (text: string | null | undefined, most = 300): string =>
  typeof text === 'string'
    ? brief(text, most).replace(/(^|[\s([{/"-])(\p{Ll})/gu, (_, before: string, letter: string) => before + letter.toUpperCase())
    : '';

@Pipe({ name: 'capitals', standalone: false })
export class CapitalsPipe implements PipeTransform {
  transform(text: string | null | undefined, most?: number): string {
    return titleCase(text, most);
  }
}

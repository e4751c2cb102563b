import { Pipe, PipeTransform } from '@angular/core';

import { plainText } from '../../../rules/text';

/** Rich text where there is room for words alone. */
@Pipe({ name: 'plain', standalone: false })
export class PlainPipe implements PipeTransform {
  transform(text: string | null): string {
    return plainText(text);
  }
}

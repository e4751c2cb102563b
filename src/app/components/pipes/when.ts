import { Pipe, PipeTransform } from '@angular/core';

import { type Format, show } from '../../../rules/time';

/** A time in one of the named formats, by the device's clock or a zone's. */
@Pipe({ name: 'when', standalone: false })
export class WhenPipe implements PipeTransform {
  transform(time: Date | null | undefined, format: Format, zone?: string | null): string {
    return show(time ?? null, format, zone);
  }
}

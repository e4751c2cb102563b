import { Pipe, PipeTransform } from '@angular/core';

import type { LocationRecord } from '../../../records/location';
import { titleCase } from '../../components/pipes/capitals';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** Locations with their currency, as options of a select; on request only those with the same currency as one of them. */
@Pipe({ name: 'shops', standalone: false })
export class ShopsPipe implements PipeTransform {
  transform(locations: readonly LocationRecord[], like: string | null): Option<string | null>[] {
    const wanted = locations.find(({ id }) => id === like)?.currency;
    return locations
      .filter(({ currency }) => !wanted || currency === wanted)
      .map(({ id, name, currency }) => ({ value: id, label: `${titleCase(name)} (${currency})` }));
  }
}

import { completed, type SettingsKind } from '../../../records/kind';
import { same } from '../../../rules/same';
import type { Database } from './database.service';

export type Entry<S, F extends keyof S> = S[F] extends readonly (infer E)[] ? E : never;

/** Changes a list inside a settings document as it is stored by then, and answers the new one. `edit` returns it or refuses by throwing. */
export function changeEntries<S extends object, F extends keyof S & string>(
  database: Database,
  settings: SettingsKind<S>,
  field: F,
  edit: (list: readonly Entry<S, F>[]) => Entry<S, F>[],
): Promise<Entry<S, F>[]> {
  let tried: Entry<S, F>[] | null = null;
  return database.transaction(async (transaction) => {
    const stored = await transaction.read<S>(settings.path);
    const list = completed(settings.blank(), stored)[field] as Entry<S, F>[];
    if (same(list, tried)) return list; // the first try has got through, and only its answer was lost
    tried = edit(list);
    transaction.merge(settings.path, { ...(stored ? {} : settings.blank()), [field]: tried });
    return tried;
  });
}
